namespace Tests.EngineLayer;

/// <summary>Writes down which hooks ran on it, and does in them what a test wants done.</summary>
internal sealed class Listener : Component
{
    public List<string> Heard = [];
    public string Name = "";
    public Dictionary<string, Action> Then = [];

    protected override void Created() => Hear("created");

    protected override void Enabled() => Hear("enabled");

    protected override void Started() => Hear("started");

    protected override void Update() => Hear("update");

    protected override void LateUpdate() => Hear("late");

    protected override void Disabled() => Hear("disabled");

    protected override void Destroyed() => Hear("destroyed");

    private void Hear(string hook)
    {
        Heard.Add(Name == "" ? hook : $"{Name} {hook}");
        if (Then.TryGetValue(hook, out var act))
            act();
    }
}
