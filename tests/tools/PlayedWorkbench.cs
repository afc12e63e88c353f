using System.Numerics;
using Headless;
using Plovent.Framework;
using Plovent.Tools;

namespace Tests.Tools;

/// <summary>The workbench without a window, played through its buttons. A row is named by a text in it, and is scrolled into sight.</summary>
public sealed class PlayedWorkbench(Action<GameHost> start) : IDisposable
{
    public PlayedWorkbench(WorkbenchOptions? options = null) : this(host => Workbench.Start(host, options ?? new())) { }

    public Player Player { get; } = new(null, start, 1600, 900);

    /// <summary>All texts that are switched on, in sight or not.</summary>
    public List<string> Texts => Player.Host.Run(() => Labels().ConvertAll(label => label.Text));

    public T Find<T>() where T : class => Player.Host.Run(() => Player.Host.Scenes.Find<T>()!);

    public bool Shows(string text) => Texts.Exists(shown => shown.Contains(text));

    public void Sees(string text) => Assert.True(Shows(text), $"\"{text}\" is not among:\n{string.Join('\n', Texts)}");

    public double Amount(string currencyId) => Player.Host.Run(() => Player.Get<ICurrencyService>().GetCurrencyAmount(currencyId));

    /// <summary>Waits for the load, and goes through the cutscene after it if there is one.</summary>
    public PlayedWorkbench Arrive()
    {
        Player.WaitUntil(() => !Find<CanvasLoadingView>().Object.Active, what: "the end of the load");
        while (Shows("Continue"))
            Press("Continue");
        return this;
    }

    /// <summary>Taps the control whose name or text begins so; of several, the one nearest to the row's text.</summary>
    public void Press(string caption, string? row = null)
    {
        Player.Step();
        Press(Player.Host.Run(() => Control(caption, row)));
    }

    public void Press(Control control)
    {
        var caption = control.Object.Name;
        Assert.True(control.CanInteract, $"\"{caption}\" is off");
        Player.Host.Run(() =>
        {
            for (var view = control.Object.FindAbove<ScrollView>(); view is not null; view = view.Object.Parent!.FindAbove<ScrollView>())
                view.SnapTo(control.Get<Box>()!);
        });
        Player.Step();
        Player.Tap(Player.Host.Run(() =>
        {
            var box = control.Get<Box>()!;
            var middle = box.Object.LocalToWorld((new Vector2(0.5f) - box.Pivot) * box.Size);
            Assert.True(Input.HitTest(middle)?.FindAbove<Control>() == control, $"\"{caption}\" is covered:\n{Player.Look()}");
            return middle with { Y = Screen.Size.Y - middle.Y };
        }));
    }

    public void Choose(string list, string option)
    {
        Press(list);
        Press(option);
    }

    /// <summary>Types over what a field holds, a character at a time.</summary>
    public void Type(string field, string text, string? row = null)
    {
        Press(field, row);
        Player.Host.Run(() => Input.Focused!.Get<TextField>()!.OnKey(Key.A, KeyModifiers.Control));
        foreach (var character in text)
            Player.Type(character.ToString());
    }

    public void CloseDialogs()
    {
        while (Shows("Okay"))
            Press("Okay");
    }

    /// <summary>No text is cut at either of the usual sizes.</summary>
    public void LooksWell()
    {
        foreach (var (width, height) in new[] { (1280, 720), (1600, 900) })
        {
            Player.Resize(width, height);
            Assert.Empty(Player.FindBlemishes());
        }
    }

    public void Dispose() => Player.Dispose();

    private List<Label> Labels() => Player.Host.Scenes.FindAll<Label>(includeInactive: false);

    private Control Control(string caption, string? row)
    {
        var from = row is null ? Labels()[0].Object.Root : Labels().Find(label => label.Text.Contains(row))?.Object;
        for (var around = from; around is not null; around = around.Parent)
        {
            var controls = around.FindAllBelow<Control>();
            if ((controls.Find(control => control.Object.Name == caption && (row is not null || control.CanInteract))
                ?? controls.Find(control => control is FlatButton && control.Object.FindBelow<Label>()?.Text.StartsWith(caption) == true)) is { } found)
                return found;
        }

        throw new PlayerException($"There is no \"{caption}\" near \"{row}\":\n{string.Join('\n', Texts)}");
    }
}

/// <summary>A copy of the sample's records that a test may change.</summary>
public sealed class ContentCopy : IDisposable
{
    public ContentCopy()
    {
        var source = SampleContent.FindFolder();
        foreach (var file in Directory.GetFiles(source, "*.json", SearchOption.AllDirectories))
            AtomicFile.Write(PathOf(Path.GetRelativePath(source, file)), File.ReadAllBytes(file));
    }

    public WorkbenchOptions Options { get; } = new() { ContentFolder = Directory.CreateTempSubdirectory("content").FullName };

    public string PathOf(string file) => Path.Combine(Options.ContentFolder, file);

    public void Replace(string file, string text, string by) => File.WriteAllText(PathOf(file), File.ReadAllText(PathOf(file)).Replace(text, by));

    public void Dispose() => Directory.Delete(Options.ContentFolder, recursive: true);
}
