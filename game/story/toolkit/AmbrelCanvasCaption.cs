namespace StorySequence;

/// <summary>The narrator's line.</summary>
public abstract class BaseCaption : Component
{
    public abstract void Show(string text);

    public abstract void Hide();
}

/// <summary>A box as large as its text. A term is looked up.</summary>
public class AmbrelCanvasCaption : BaseCaption
{
    [Stored] public Box _container = null!;
    [Stored] public Label _textField = null!;
    [Stored] public float _widestText = 700;

    public override void Show(string text)
    {
        _container.Object.Active = true;
        _textField.Text = Texts.Find(text) ?? text;
        _container.Size = _textField.EvenSize(_widestText) - _textField.Box.SizeDelta;
    }

    public override void Hide()
    {
        _container.Object.Active = false;
        _textField.Text = "";
    }
}
