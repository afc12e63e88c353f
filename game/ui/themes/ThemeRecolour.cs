namespace Marrowby.UI;

/// <summary>One named colour of a theme.</summary>
public interface IThemeRecolourGroup
{
    string GroupID { get; set; }
    Color GroupColour { get; set; }
}

/// <summary>The colours that a theme gives to the screens.</summary>
public abstract class BaseThemeRecolourData : DataAsset
{
    public abstract IThemeRecolourGroup[] ThemeRecolourGroups { get; }

    public abstract bool TryGetGroupColour(string groupId, out Color colour);
}

/// <summary>Tints everything that follows the theme.</summary>
public class ThemeRecolourController : Singleton<ThemeRecolourController>, IInjectable
{
    /// <summary>Raised each time a theme's colours were applied.</summary>
    public event Action? RecolourDataUpdated { add { } remove { } }

    public BaseThemeRecolourData? CurrentRecolourData => default;

    public virtual void Inject(IResolver resolver) { }

    public void ApplyTheme(string themeId) { }

    public void ApplyThemeRecolour(BaseThemeRecolourData? newData) { }

    public void Recolour(ThemeRecolourer recolourer) { }

    public BaseThemeRecolourData? GetThemeRecolourData(string themeId) => default;

    public Color ReturnColourFromStringId(string groupId, BaseThemeRecolourData? themeRecolourData = null) => default;

    public Color ReturnColourFromStringId(string groupId, string themeId) => default;

    public void RegisterRecolourGroup(ThemeRecolourer recolourer) { }

    public void DeregisterColourGroup(ThemeRecolourer recolourer) { }
}

/// <summary>Gives its pictures and texts the theme's colour of one group.</summary>
public class ThemeRecolourer : RegisteredHolmBehaviour
{
    [Stored] public bool manuallyThemed;
    [Stored] public string manualThemeId = "";
    [Stored] public string groupId = "";
    [Stored] public Image[] imagesToRecolour = [];
    [Stored] public Label[] textToRecolour = [];
    [Stored] public bool externallyManaged;

    public virtual void SetColour(Color colour) { }

    public virtual void SetExternallyManaged(BaseThemeRecolourData themeRecolourData) { }

    public void RefreshColour() { }

    protected virtual Color ObtainManualColour() => default;
}

/// <summary>Recolours a button and shows another group's colour while it cannot be pressed.</summary>
public class ThemeRecolourerButton : ThemeRecolourer
{
    [Stored] public string buttonDisabledGroupId = "";
    [Stored] public BaseButton? button;
}
