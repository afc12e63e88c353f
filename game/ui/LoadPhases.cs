/*
 * Holds steps of a loading sequence that set up or take down the theme and the views of content
 * and stage. Each Load has to see that its end is reported: the two that initialize a view hand
 * both callbacks to it, and the others call Complete themselves. Cleanup lets go of the view,
 * after which an initializing phase throws in Load and a cleaning one merely completes.
 */
namespace Marrowby.UI;

/// <summary>Gives the theme localization the theme of the content being loaded.</summary>
public class ConfigureThemeLocalizationLoadPhase(IResolver resolver) : ConstructedLoadPhase
{
    private readonly IThemeLocalizationService? _themeLocalizationService = resolver.Resolve<IThemeLocalizationService>();

    public override void Load(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete)
    {
        onProgress?.Invoke(this, 0);
        _themeLocalizationService?.Configure();
        Complete(onProgress, onComplete);
    }
}

/// <summary>Tints the screens in the colours of the loaded content.</summary>
public class ApplyThemeRecolourLoadPhase(IResolver resolver) : ConstructedLoadPhase
{
    private readonly IAssetDatabaseProvider? _themeDatabaseProvider = resolver.Resolve<IAssetDatabaseProvider>();

    public override void Load(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete)
    {
        // Without a loaded theme or a controller nothing is tinted, yet the phase still completes,
        // so that the loading can go on.
        if (_themeDatabaseProvider?.CurrentThemeAssetDatabase is { } theme)
            ThemeRecolourController.Instance?.ApplyTheme(theme.ThemeId);
        Complete(onProgress, onComplete);
    }
}

/// <summary>Loads the content's root view for the content that was initialized last.</summary>
public class IdleGameInitializeContentViewLoadPhase : ConstructedLoadPhase
{
    private IActionService? _actionService;
    private IdleGameContentView<IContent>? _contentView;
    private IContent? _content;

    public IdleGameInitializeContentViewLoadPhase(IResolver resolver, IdleGameContentView<IContent>? contentView)
    {
        _actionService = resolver.Resolve<IActionService>();
        // Subscribing here and not in Load catches content that is initialized before this phase
        // has its turn. The phase must therefore exist before that action is sent.
        _actionService?.Subscribe<ContentInitializedAction>(OnContentInitialized, 500);
        _contentView = contentView;
    }

    public override void Load(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete)
    {
        // This throws if no ContentInitializedAction has come in since construction, or if Cleanup
        // has already dropped the view.
        if (_contentView is null || _content is null)
            throw new InvalidOperationException("The content view has no content to show.");
        _contentView.Initialize(_content.instanceId, onProgress, onComplete);
    }

    /// <summary>
    /// Without unsubscribing, the action service would keep calling into a phase that is done.
    /// </summary>
    public override void Cleanup()
    {
        _actionService?.Unsubscribe<ContentInitializedAction>(OnContentInitialized);
        _actionService = null;
        _contentView = null;
    }

    private void OnContentInitialized(ContentInitializedAction action) => _content = action.content;
}

/// <summary>Loads the stage's root view for the current stage of the user's content.</summary>
public class IdleGameInitializeStageViewLoadPhase(IResolver resolver, IdleGameStageView? stageView) : ConstructedLoadPhase
{
    private IdleGameStageView? _stageView = stageView;

    public override void Load(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete)
    {
        // The id is read when the phase runs, not when it is built, so the user's data and the
        // content may still be put in place in between.
        var contentInstanceId = resolver.Resolve<IUserSavedData>()?.contentInstanceId;
        var content = resolver.Resolve<IContent>(contentInstanceId);
        if (_stageView is null || content is null)
            throw new InvalidOperationException("The stage view has no stage to show.");
        _stageView.Initialize(content.currentStageId, onProgress, onComplete);
    }

    public override void Cleanup() => _stageView = null;
}

/// <summary>Takes down what shows the content, before the content goes.</summary>
public class IdleGameCleanupContentViewLoadPhase(IdleGameContentView<IContent>? contentView) : ConstructedLoadPhase
{
    private IdleGameContentView<IContent>? _contentView = contentView;

    public override void Load(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete)
    {
        // A view that is missing, or already dropped by Cleanup, is no error here, unlike in the
        // phases that initialize one.
        _contentView?.Cleanup();
        Complete(onProgress, onComplete);
    }

    public override void Cleanup() => _contentView = null;
}

/// <summary>Takes down what shows the stage, before the stage goes.</summary>
public class IdleGameCleanupStageViewLoadPhase(IdleGameStageView? stageView) : ConstructedLoadPhase
{
    private IdleGameStageView? _stageView = stageView;

    public override void Load(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete)
    {
        _stageView?.Cleanup();
        Complete(onProgress, onComplete);
    }

    public override void Cleanup() => _stageView = null;
}
