namespace Vessick.Presentation;

/// <summary>Explains a feature with a title, a text and up to two pictures.</summary>
public class ExplainerPanel : IdleGamePanel
{
    [Stored] public Localize? titleLocalize;
    [Stored] public Localize? descriptionLocalize;
    [Stored] public FramedPicture topExplainerImage = null!;
    [Stored] public FramedPicture bottomExplainerImage = null!;
    [Stored] public LayoutElement topExplainerImageLayoutElement = null!;
    [Stored] public LayoutElement bottomExplainerImageLayoutElement = null!;
    [Stored] public BaseButton? confirmButton;

    private IExplainerDataService? _explainerDataService;
    private (AssetIdReference<ExplainerAssetData>? Reference, ExplainerAssetData Data)? _activeExplainerData;

    public override void Inject(IResolver resolver) => _explainerDataService = resolver.Resolve<IExplainerDataService>();

    public override void Eject() => _explainerDataService = null;

    public override void InitializeIdleGameReferences() { }

    public override void CleanupIdleGameReferences()
    {
        if (_activeExplainerData is not ({ } reference, _))
            return;
        _activeExplainerData = null;
        _explainerDataService?.CleanupExplainerAsset(reference.Id);
        reference.AssetReference.Release();
    }

    /// <summary>Whoever asked shows the panel afterwards.</summary>
    public void SetExplainerId(string explainerId)
    {
        SetTerm(titleLocalize, "Explainer/Title/{0}", explainerId);
        SetTerm(descriptionLocalize, "Explainer/Description/{0}", explainerId);
        CleanupIdleGameReferences();
        _activeExplainerData = _explainerDataService?.TryGetExplainerData(explainerId);
        var data = _activeExplainerData?.Data;
        Show(topExplainerImage, topExplainerImageLayoutElement, data?.topExplainerImage, data?.topExplainerWidth, data?.topExplainerHeight);
        Show(bottomExplainerImage, bottomExplainerImageLayoutElement, data?.bottomExplainerImage, data?.bottomExplainerWidth, data?.bottomExplainerHeight);
    }

    protected override void Initialise()
    {
        base.Initialise();
        if (confirmButton is not null)
            confirmButton.onClickActions += Close;
    }

    private static void SetTerm(Localize? text, string format, string explainerId)
    {
        if (!QvTranslation.CheckMakeTerm(format, out var term, explainerId))
        {
            Log.Error($"Cannot find term {format} for explainer: {explainerId}!");
            term = explainerId;
        }
        if (text is not null)
            text.Term = term;
    }

    private static void Show(FramedPicture place, LayoutElement size, Sprite? picture, int? width, int? height)
    {
        place.picture.Sprite = picture;
        place.Object.Active = picture is not null;
        (size.PreferredWidth, size.PreferredHeight) = (width ?? 0, height ?? 0);
    }
}
