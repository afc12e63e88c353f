using System.Globalization;

namespace Vessick.Presentation;

/// <summary>Fills the screen with one picture; closing it leads on into the next episode.</summary>
public class FullscreenImagePanel : Panel, IInjectable
{
    /// <summary>The episode after this one is the last that the program brings along.</summary>
    private const int lastFtueStageIndex = 3;

    [Stored] public Image? fullscreenImage;
    [Stored] public Localize? titleLocalize;
    [Stored] public Sprite? episodeCompleteScreen;
    [Stored, AudioGroup] public string episodeCompleteSting = "BGM_EpisodeComplete";

    /// <summary>The tenant of the episode has the last word.</summary>
    [Stored] public EpisodeLooksData? episodeLooks;
    [Stored] public Skeleton? tenant;
    [Stored] public Localize? lastWords;

    /// <summary>Who has joined by now rides along.</summary>
    [Stored] public List<LiftRider> riders = [];

    private IResolver _resolver = null!;
    private IActionService? _actionService;
    private IStartup? _startup;
    private string _completedStageId = "";

    public enum ScreenType
    {
        EpisodeComplete = 0,
    }

    public virtual void Inject(IResolver resolver)
    {
        _resolver = resolver;
        _actionService = resolver.Resolve<IActionService>();
        _startup = resolver.Resolve<IStartup>();
        _actionService.Subscribe<AscensionCompleteStateAction>(OnAscensionComplete, 500);
    }

    public void SetScreenType(ScreenType screenType)
    {
        if (screenType != ScreenType.EpisodeComplete)
            return;
        _completedStageId = EpisodeEnd.FindUnseen(_resolver) ?? "";
        if (fullscreenImage is not null)
            fullscreenImage.Sprite = episodeCompleteScreen;
        ThemePictures.Dress(Object, _completedStageId);
        if (titleLocalize is not null)
        {
            titleLocalize.SetParameter("EPISODE", (IndexOfCompleted + 1).ToString(CultureInfo.InvariantCulture));
            titleLocalize.Term = "UIStatic/FullscreenImagePanel/EpisodeComplete";
        }
        ShowTenant(episodeLooks?.Find(_completedStageId)?.tenant ?? "");
        foreach (var rider in riders)
            rider.Object.Active = _resolver.Resolve<IEntityResolver>().Resolve<IUpgradeableCurrency>(rider.cardId)?.obtained == true;
        AudioManager.PlayBGM(episodeCompleteSting, 1);
    }

    protected override void Deinitialise()
    {
        _startup = null;
        _actionService?.Unsubscribe<AscensionCompleteStateAction>(OnAscensionComplete);
        _actionService = null;
        base.Deinitialise();
    }

    protected override void OnHide()
    {
        EpisodeEnd.NoteSeen(_resolver, _completedStageId);
        // After a restart the guild has moved up already.
        if (_resolver.CurrentContent().IsOnStage(_completedStageId))
            LoadNextStage();
        AudioManager.BGM.Default.Resume(1);
        base.OnHide();
    }

    private int IndexOfCompleted => Array.IndexOf(_resolver.CurrentContent()!.contentData.stageIds, _completedStageId);

    private void OnAscensionComplete(AscensionCompleteStateAction action)
    {
        if (!action.content.IsStageXX())
            EpisodeEnd.NoteReached(_resolver, action.content.currentStageId);
    }

    private void ShowTenant(string figure)
    {
        if (tenant is null || lastWords is null)
            return;
        tenant.Object.Parent!.Active = figure.Length > 0;
        if (figure.Length == 0)
            return;
        tenant.Data = Engine.Assets.System.Find("figure:" + figure) as SkeletonData;
        lastWords.Term = "UIStatic/FullscreenImagePanel/LastWords/" + _completedStageId;
    }

    private void LoadNextStage()
    {
        if (IndexOfCompleted <= lastFtueStageIndex)
            _startup?.SwitchStage();
        else if (_startup is IIdleGameAddressablesStartup downloading)
            downloading.AdvanceStageWithDownload();
        else
            Log.Error("Startup is not a type of IdleGameNarrativeAddressablesStartup! Cannot ascend withdownload.");
    }
}

/// <summary>One of the guild in the lift, and the card that says whether they have joined.</summary>
public class LiftRider : Component
{
    [Stored] public string cardId = "";
}

/// <summary>An episode whose end was paid for stays to be shown until the player has left its picture, also across restarts.</summary>
internal static class EpisodeEnd
{
    public static string? FindUnseen(IResolver resolver) =>
        StillToShow(resolver)?.stillToShowIds.FirstOrDefault(id => resolver.CurrentContent()?.contentData.stageIds.Contains(id) == true);

    public static void NoteReached(IResolver resolver, string stageId) => StillToShow(resolver)?.AddStillToShow(stageId);

    public static void NoteSeen(IResolver resolver, string stageId) => StillToShow(resolver)?.RemoveStillToShow(stageId);

    /// <summary>The record of the introductions outlasts the episodes.</summary>
    private static IPlotPointSequenceCollectionSavedData? StillToShow(IResolver resolver) =>
        ((IStorySequenceService)resolver.Resolve<IPlotPointService>()).characterIntroductionCollectionData?.savedData;
}

/// <summary>Where an episode plays, and who waits there for the guild.</summary>
[Record]
public class EpisodeLook
{
    [Stored, GuidReference(typeof(IStageData))] public string stageId = "";

    /// <summary>The name of a picture; only that of the episode at hand is loaded.</summary>
    [Stored] public string backdrop = "";
    [Stored] public string newcomer = "";

    /// <summary>Who lived there until the guild came; some leave without a word.</summary>
    [Stored] public string tenant = "";
}

[Record]
public class EpisodeLooksData : DataAsset
{
    [Stored] public EpisodeLook[] looks = [];

    public EpisodeLook? Find(string stageId) => Array.Find(looks, look => look.stageId == stageId);
}

/// <summary>Leads into the next episode with music of its own.</summary>
public class NextEpisodePanel : Panel, IInjectable
{
    private const string EpisodeParamKey = "EPISODE";
    public const string DescriptionTerm = "EpisodeTitles/EpisodeDescription/";

    [Stored] public EpisodeLooksData? episodeLooks;
    [Stored] public Image? backdrop;
    [Stored] public Skeleton? newcomer;
    [Stored] public Localize? titleParams;
    [Stored] public Localize? nameLabel;
    [Stored] public Localize? descriptionLabel;
    [Stored, AudioGroup] public string nextEpisodeSting = "BGM_NextEpisode";

    private IActionService? _actionService;
    private IThemeLocalizationService? _themeLocalizationService;
    private IContent? _content;
    private bool _shouldResumeDefaultMusic;

    public virtual void Inject(IResolver resolver)
    {
        _actionService = resolver.Resolve<IActionService>();
        _themeLocalizationService = resolver.Resolve<IThemeLocalizationService>();
        _actionService.Subscribe<ContentInitializedAction>(OnContentInitialized, 500);
    }

    public bool IsStageXX() => _content?.IsStageXX() == true;

    /// <summary>True once after the panel played its music.</summary>
    public bool ShouldResumeDefaultMusic()
    {
        var should = _shouldResumeDefaultMusic;
        _shouldResumeDefaultMusic = false;
        return should;
    }

    protected override void Deinitialise()
    {
        _actionService?.Unsubscribe<ContentInitializedAction>(OnContentInitialized);
        _actionService = null;
        _themeLocalizationService = null;
        _content = null;
        base.Deinitialise();
    }

    protected override void OnShow()
    {
        base.OnShow();
        if (_content is null)
            return;
        var stageIndex = _content.currentStageIndex;
        titleParams?.SetParameter(EpisodeParamKey, IsStageXX()
            ? QvTranslation.Get("UIStatic/EpisodeName/XX")
            : (stageIndex + 1).ToString(CultureInfo.InvariantCulture));
        if (nameLabel is not null)
            QvTranslation.SetTermOnLocalizeComponent(nameLabel, _themeLocalizationService!.DynamicName, _content.currentStageId);
        if (descriptionLabel is not null)
            descriptionLabel.Term = IsStageXX() ? "UIStatic/EpisodeXX/Description" : DescriptionTerm + _content.currentStageId;
        ShowLook(episodeLooks?.Find(_content.currentStageId));
        ThemePictures.Dress(Object, _content.currentStageId);
        // A live event has stages of its own: they must not be taken for episodes.
        if (!_content.IsEvent())
            Preferences.SetInt(ProgressPrefs.CurrentStageIndex, stageIndex);
        AudioManager.PlayBGM(nextEpisodeSting, 1);
        _shouldResumeDefaultMusic = true;
    }

    private void OnContentInitialized(ContentInitializedAction action) => _content = action.content;

    private void ShowLook(EpisodeLook? look)
    {
        if (look is null)
            return;
        if (backdrop is not null)
            backdrop.Sprite = Kit.Picture(look.backdrop);
        if (newcomer is not null)
            newcomer.Data = Engine.Assets.System.Find("figure:" + look.newcomer) as SkeletonData;
    }
}

/// <summary>New episodes are there; closing it starts their download.</summary>
public class NewEpisodesAvailablePanel : Panel, IInjectable
{
    private static readonly string[] bodyKeys =
    [
        "UIStatic/LevelXX/NewEpisodes/Body1",
        "UIStatic/LevelXX/NewEpisodes/Body2",
        "UIStatic/LevelXX/NewEpisodes/Body3",
        "UIStatic/LevelXX/NewEpisodes/Body4",
    ];

    [Stored] public Localize? bodyLoc;

    private IIdleGameAddressablesStartup? _startup;

    public virtual void Inject(IResolver resolver) => _startup = resolver.Resolve<IStartup>() as IIdleGameAddressablesStartup;

    protected override void OnShow()
    {
        if (bodyLoc is not null)
            bodyLoc.Term = bodyKeys[EngineRandom.Range(0, bodyKeys.Length)];
        base.OnShow();
    }

    protected override void OnHide()
    {
        _startup?.AdvanceStageWithDownload();
        base.OnHide();
    }
}
