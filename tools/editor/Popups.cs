namespace Plovent.Tools;

/// <summary>Asks a question with up to three answers, in front of any dialog.</summary>
public class ConfirmationPopup : Component
{
    [Stored] public Label _title = null!;
    [Stored] public Label _text = null!;
    [Stored] public FlatButton _confirmButton = null!;
    [Stored] public FlatButton _denyButton = null!;
    [Stored] public FlatButton _cancelButton = null!;

    /// <summary>An answer without a caption is not offered.</summary>
    public void SetCaptions(string confirm, string? deny, string? cancel)
    {
        foreach (var (button, caption) in new[] { (_confirmButton, confirm), (_denyButton, deny), (_cancelButton, cancel) })
            (button.Object.Active, button.Caption) = (caption is not null, caption ?? "");
    }

    /// <summary>The first two answers are heard while the popup is still up, the last when it is gone.</summary>
    public virtual void Initialize(string title, string text, Action? onConfirm, Action? onDeny, Action? onCancel = null)
    {
        (_title.Text, _text.Text) = (title, text);
        _confirmButton.Clicked = onConfirm + CloseDialog;
        _denyButton.Clicked = onDeny + CloseDialog;
        _cancelButton.Clicked = CloseDialog + onCancel;
        Object.Active = true;
    }

    public virtual void CloseDialog() => Object.Active = false;

    /// <summary>Answers as somebody who wants nothing done.</summary>
    public void Cancel() => (_cancelButton.Object.Active ? _cancelButton : _confirmButton).Clicked!();
}

/// <summary>Asks for a name, and stays up with the reason while it is refused.</summary>
public class LocationChooser : Component
{
    [Stored] public Label _title = null!;
    [Stored] public Label _message = null!;
    [Stored] public TextField _name = null!;
    [Stored] public Label _fault = null!;
    [Stored] public Button _confirmButton = null!;
    [Stored] public Button _cancelButton = null!;

    public void Show(string title, string name, string message, Func<string, string?> findFault, Action<string> onChosen)
    {
        (_title.Text, _message.Text, _name.Text, _fault.Object.Active) = (title, message, name, false);
        _cancelButton.Clicked = () => Object.Active = false;
        _confirmButton.Clicked = Confirm;
        _name.Submitted = _ => Confirm();
        Object.Active = true;
        AwaitName();

        void AwaitName()
        {
            _name.Focus();
            _name.OnKey(Key.A, KeyModifiers.Control);
        }

        void Confirm()
        {
            var fault = findFault(_name.Text);
            (_fault.Text, _fault.Object.Active, Object.Active) = (fault ?? "", fault is not null, fault is not null);
            if (fault is null)
                onChosen(_name.Text);
            else
                AwaitName();
        }
    }
}

/// <summary>Escape closes what is in front. With nothing open it closes the window, which asks before work is lost.</summary>
public class EditorBack : Component
{
    [Stored] public PlotPointEditor _editor = null!;

    protected override void Update()
    {
        if (!Input.WasBackPressed)
            return;
        var contexts = Get<ContextController>()!;
        if (_editor._messagePopup.Object.Active)
            _editor._messagePopup.Cancel();
        else if (_editor._confirmationPopup.Object.Active)
            _editor._confirmationPopup.Cancel();
        else if (_editor.locationSelectionBlocker.Active)
            _editor.locationSelectionBlocker.Active = false;
        else if (contexts.currentContext == contexts.defaultContext)
            GameHost.Current.Close();
        else
            GoBack(contexts);
    }

    private void GoBack(ContextController contexts)
    {
        if (contexts.currentContext == ContextType.Play)
            _editor.controller.Pause();
        contexts.SelectContext(ContextType.None);
    }
}
