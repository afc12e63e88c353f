namespace Marrowby.UI;

/// <summary>Tints everything that follows the theme, now and whenever another theme is applied.</summary>
[CreateOrder(-100)]
public class ThemeRecolourController : Singleton<ThemeRecolourController>, IInjectable
{
    private static readonly Color Missing = new(1, 0, 1);

    private readonly List<ThemeRecolourer> _themeRecolourers = [];
    private IAssetDatabaseProvider? _themeDatabaseProvider;

    /// <summary>Raised each time a theme's colours were applied.</summary>
    public event Action? RecolourDataUpdated;

    public ThemeRecolourData? CurrentRecolourData { get; private set; }

    public string CurrentThemeId { get; private set; } = "";

    public virtual void Inject(IResolver resolver) => _themeDatabaseProvider = resolver.Resolve<IAssetDatabaseProvider>();

    /// <summary>A theme without colours of its own leaves those of the last one.</summary>
    public void ApplyTheme(string themeId)
    {
        CurrentThemeId = themeId;
        if (GetThemeRecolourData(themeId) is { } data)
            ApplyThemeRecolour(data);
    }

    public void ApplyThemeRecolour(BaseThemeRecolourData? newData)
    {
        if (newData is ThemeRecolourData data)
            CurrentRecolourData = data;
        else
            Log.Error("newData is not type ThemeRecolourData, which is not supported.");
        RecolourDataUpdated.Each();
        if (CurrentRecolourData is not { } current)
        {
            Log.Error("the Recolour data is null. Either no database contains a recolour data, or something else has gone horribly wrong.");
            return;
        }
        for (var i = 0; i < _themeRecolourers.Count; i++)
            if (_themeRecolourers[i].IsAlive() && current.TryGetGroupColour(_themeRecolourers[i].GroupId, out var colour))
                _themeRecolourers[i].SetColour(colour);
    }

    /// <summary>Tints one element anew. Of several groups of one id the last counts here, the first when a theme is applied.</summary>
    public void Recolour(ThemeRecolourer? recolourer)
    {
        if (!recolourer.IsAlive() || recolourer.ExternallyManaged || CurrentRecolourData is not { } current)
            return;
        if (Array.FindLast(current.ThemeRecolourGroups, group => group.GroupID == recolourer.GroupId) is { } last)
            recolourer.SetColour(last.GroupColour);
    }

    public BaseThemeRecolourData? GetThemeRecolourData(string themeId)
    {
        BaseThemeRecolourData? data = null;
        if (_themeDatabaseProvider?.GlobalContentAssetDatabase is { } global && global.TryGetMetaAssetDatabase(themeId, out var meta))
            meta.TryGetThemeRecolourData(out data);
        return data;
    }

    /// <summary>A group's colour from the given data, else from the current one; magenta when there is none.</summary>
    public Color ReturnColourFromStringId(string groupId, BaseThemeRecolourData? themeRecolourData = null)
    {
        if ((themeRecolourData as ThemeRecolourData ?? CurrentRecolourData) is { } data)
            return data.TryGetGroupColour(groupId, out var colour) ? colour : Missing;
        Log.Error("No UI Recolour Data is assigned, Returning Magenta Colour");
        return Missing;
    }

    public Color ReturnColourFromStringId(string groupId, string themeId) => ReturnColourFromStringId(groupId, GetThemeRecolourData(themeId));

    public void RegisterRecolourGroup(ThemeRecolourer recolourer)
    {
        if (_themeRecolourers.Contains(recolourer))
            return;
        _themeRecolourers.Add(recolourer);
        Recolour(recolourer);
    }

    public void DeregisterColourGroup(ThemeRecolourer recolourer) => _themeRecolourers.Remove(recolourer);

    protected override void Deinitialise()
    {
        _themeDatabaseProvider = null;
        base.Deinitialise();
    }
}
