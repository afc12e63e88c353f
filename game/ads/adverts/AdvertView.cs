using Services;

namespace Vessick.Presentation;

/// <summary>A puppet show for one of the tower's shops.</summary>
[Record]
public class AdvertData : DataAsset
{
    /// <summary>The folder of its pictures in <c>rooms/</c>; also names its texts.</summary>
    [Stored, Term("Advert/{0}/Shop", "Advert/{0}/Slogan", "Advert/{0}/SmallPrint")] public string room = "";

    [Stored] public string figure = "";

    /// <summary>Where the figure stops, in the pixels of the room's picture.</summary>
    [Stored] public float standsAt;

    /// <summary>What it does between its speech and its bow.</summary>
    [Stored] public string act = "work";

    /// <summary>Who comes by for the small print.</summary>
    [Stored] public string guest = "";
}

/// <summary>Draws the tower's adverts in turn, above everything, for as long as the ad network shows one.</summary>
public class AdvertView : AutoPersistentSingleton<AdvertView>, IPointerClickHandler
{
    /// <summary>Above the tutorial's blockers, beneath the developer's panel.</summary>
    public const int SortingOrder = 900;

    private LocalAdNetwork _network = null!;
    private SceneObject? _theatre;
    private Image? _bar;

    public void OnPointerClick(PointerEvent pointer) => _network.Click();

    protected override void Initialise()
    {
        _network = GameHost.Current.Part<LocalAdNetwork>();
        _network.Opened += Open;
        _network.Closed += Close;
    }

    protected override void Deinitialise()
    {
        _network.Opened -= Open;
        _network.Closed -= Close;
    }

    protected override void LateUpdate() => _bar?.FillAmount = _network.Progress;

    private void Open(AdInfo? info)
    {
        var adverts = AdManager.AdsData.OfType<AdvertData>().ToList();
        (_theatre, _bar) = AdvertObjects.Add(Object, adverts[(_network.Shown - 1) % adverts.Count], _network.Close);
    }

    private void Close(AdInfo? info)
    {
        _theatre?.Destroy();
        (_theatre, _bar) = (null, null);
    }
}

/// <summary>Keeps all keys from the game for as long as it is there.</summary>
public class KeySwallower : Component, IKeyHandler
{
    /// <summary>What Escape does instead.</summary>
    public Action? Back { get; set; }

    public bool WantsText => false;

    public bool OnKey(Key key, KeyModifiers modifiers)
    {
        if (key == Key.Back)
            Back.Each();
        return true;
    }

    public void OnText(string text) { }

    public void OnFocus(bool focused) { }

    protected override void Enabled() => Input.Focused = Object;

    protected override void Update() => Input.Focused = Object;
}
