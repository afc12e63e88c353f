namespace Marrowby.UI;

/// <summary>What a screen has made its buttons do, to be taken back in one go.</summary>
public sealed class ButtonWires
{
    private readonly List<(BaseButton Button, Action Press)> _wires = [];

    public void Add(BaseButton button, Action press)
    {
        button.onClickActions += press;
        _wires.Add((button, press));
    }

    public void Clear()
    {
        foreach (var (button, press) in _wires)
            button.onClickActions -= press;
        _wires.Clear();
    }
}

/// <summary>A panel whose buttons are wired when it is initialised, and unwired when it goes.</summary>
public abstract class WiredPanel : Panel
{
    protected ButtonWires Wires { get; } = new();

    protected override void Deinitialise()
    {
        Wires.Clear();
        base.Deinitialise();
    }
}
