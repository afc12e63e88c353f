namespace Marrowby.UI;

/// <summary>One named colour of a theme.</summary>
public interface IThemeRecolourGroup
{
    string GroupID { get; set; }
    Color GroupColour { get; set; }
}

/// <summary>The colour that a theme gives to one group of pictures.</summary>
[Record]
public class ThemeRecolourGroup : IThemeRecolourGroup
{
    [Stored] private string _groupId = "";
    [Stored] private Color _groupColour = Color.White;

    public ThemeRecolourGroup() { }

    public ThemeRecolourGroup(string groupId, Color groupColour) => (_groupId, _groupColour) = (groupId, groupColour);

    public string GroupID { get => _groupId; set => _groupId = value; }
    public Color GroupColour { get => _groupColour; set => _groupColour = value; }
}

/// <summary>The colours that a theme gives to the screens.</summary>
public abstract class BaseThemeRecolourData : DataAsset
{
    public abstract IThemeRecolourGroup[] ThemeRecolourGroups { get; }

    public abstract bool TryGetGroupColour(string groupId, out Color colour);
}

/// <summary>All colours of one theme.</summary>
[Record]
public class ThemeRecolourData : BaseThemeRecolourData
{
    [Stored] private ThemeRecolourGroup[] _themeRecolourGroups = [];

    public ThemeRecolourData() { }

    public ThemeRecolourData(params ThemeRecolourGroup[] groups) => _themeRecolourGroups = groups;

    public override IThemeRecolourGroup[] ThemeRecolourGroups => _themeRecolourGroups;

    /// <summary>Magenta when the theme has no such group.</summary>
    public override bool TryGetGroupColour(string groupId, out Color colour)
    {
        var group = Array.Find(_themeRecolourGroups, group => group.GroupID == groupId);
        colour = group?.GroupColour ?? new Color(1, 0, 1);
        return group is not null;
    }
}

/// <summary>The colour groups that there are. The game never asks; content whose theme lacks one of them is refused.</summary>
[Record]
public class ThemeRecolourGroupIds : DataAsset, ICheckedData
{
    [Stored] private string[] _recolourGroupIds = [];
    [Stored] private ThemeRecolourData[] _themes = [];

    public string[] RecolourGroupIds => _recolourGroupIds;

    public IEnumerable<string> FindFaults() =>
        from theme in _themes
        from groupId in _recolourGroupIds
        where !theme.TryGetGroupColour(groupId, out _)
        select $"{theme.Name} has no colour for \"{groupId}\".";
}

/// <summary>Gives its pictures and texts the theme's colour of one group.</summary>
public class ThemeRecolourer : RegisteredHolmBehaviour
{
    /// <summary>Takes the colours of one fixed theme instead of the current one.</summary>
    [Stored] public bool manuallyThemed;
    [Stored] public string manualThemeId = "";
    [Stored] public string groupId = "";

    /// <summary>The picture on its own object when none is named.</summary>
    [Stored] public Image[] imagesToRecolour = [];
    [Stored] public Label[] textToRecolour = [];

    /// <summary>Somebody else decides its colour.</summary>
    [Stored] public bool externallyManaged;

    public bool ManuallyThemed => manuallyThemed;
    public string ManualThemeId => manualThemeId;
    public string GroupId => groupId;
    public bool ExternallyManaged => externallyManaged;

    public virtual void SetColour(Color colour)
    {
        if (manuallyThemed)
            colour = ObtainManualColour();
        SetPlainColour(colour);
    }

    public virtual void SetExternallyManaged(BaseThemeRecolourData themeRecolourData)
    {
        if (!ThemeRecolourController.Exists)
            return;
        externallyManaged = true;
        themeRecolourData.TryGetGroupColour(groupId, out var colour);
        SetColour(colour);
    }

    public void RefreshColour() => ThemeRecolourController.Instance?.Recolour(this);

    protected virtual Color ObtainManualColour() => ThemeRecolourController.Instance.ReturnColourFromStringId(groupId, manualThemeId);

    protected override void Register()
    {
        base.Register();
        ObtainUiReferences();
        ThemeRecolourController.Instance?.RegisterRecolourGroup(this);
    }

    protected override void Deregister()
    {
        ThemeRecolourController.Instance?.DeregisterColourGroup(this);
        base.Deregister();
    }

    private void ObtainUiReferences()
    {
        if (imagesToRecolour.Length == 0 && Get<Image>() is { } image)
            imagesToRecolour = [image];
        if (textToRecolour.Length == 0 && Get<Label>() is { } text)
            textToRecolour = [text];
    }

    private void SetPlainColour(Color colour)
    {
        foreach (var image in imagesToRecolour)
            if (image.IsAlive())
                image.Color = colour;
            else
                Log.Error("Image object is null within the UIRecolourSelector array on " + Object.Name);
        foreach (var text in textToRecolour)
            if (text.IsAlive())
                text.Color = colour;
            else
                Log.Error("TMP object is null within the UIRecolourSelector array on " + Object.Name);
    }
}

/// <summary>Recolours a button and shows another group's colour while it cannot be pressed.</summary>
public class ThemeRecolourerButton : ThemeRecolourer
{
    [Stored] public string buttonDisabledGroupId = "";
    [Stored] public BaseButton? button;

    private bool IsEnabledButton => button?.Interactable != false;

    public override void SetColour(Color colour) =>
        base.SetColour(IsEnabledButton ? colour : ThemeRecolourController.Instance.ReturnColourFromStringId(buttonDisabledGroupId));

    protected override Color ObtainManualColour() => IsEnabledButton
        ? base.ObtainManualColour()
        : ThemeRecolourController.Instance.ReturnColourFromStringId(buttonDisabledGroupId, manualThemeId);

    protected override void Register()
    {
        base.Register();
        if (button is not null)
            button.OnInteractableChanged += OnButtonInteractivityChanged;
    }

    protected override void Deregister()
    {
        if (button is not null)
            button.OnInteractableChanged -= OnButtonInteractivityChanged;
        base.Deregister();
    }

    private void OnButtonInteractivityChanged(bool interactable) => RefreshColour();
}
