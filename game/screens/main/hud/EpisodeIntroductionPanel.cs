/*
 * Shows a heading with the number of the episode reached. The panel remembers the content when it
 * is announced, but reads its stage index only when the load has completed, so until then it holds
 * the earlier number. OnShow writes that number into the heading.
 */
using System.Globalization;

namespace Vessick.Presentation;

/// <summary>Introduces the episode that the player has reached.</summary>
public class EpisodeIntroductionPanel : Panel, IInjectable
{
    [Stored] public Localize? headingTextParams;

    private IActionService? _actionService;
    private IStartup? _startup;
    private IContent? _content;

    /// <summary>Counted from 0; the new one once the load run that leads there has ended.</summary>
    public int currentStageIndex { get; private set; }

    public virtual void Inject(IResolver resolver)
    {
        _actionService = resolver.Resolve<IActionService>();
        _startup = resolver.Resolve<IStartup>();
        _actionService.Subscribe<ContentInitializedAction>(OnContentInitialized, 500);
        _actionService.Subscribe<AsyncLoadCompleteAction>(OnAsyncLoadComplete, _startup, 500);
    }

    protected override void OnShow()
    {
        // The index 0 reads as "1". The parameter is set before the base class shows the panel.
        headingTextParams?.SetParameter("EPISODE", (currentStageIndex + 1).ToString(CultureInfo.InvariantCulture));
        base.OnShow();
    }

    protected override void Deinitialise()
    {
        _actionService?.Unsubscribe<ContentInitializedAction>(OnContentInitialized);
        // Needs the _startup that was given when subscribing, so the field is cleared only
        // afterwards.
        _actionService?.Unsubscribe<AsyncLoadCompleteAction>(OnAsyncLoadComplete, _startup!);
        _actionService = null;
        _content = null;
        _startup = null;
        base.Deinitialise();
    }

    private void OnContentInitialized(ContentInitializedAction action) => _content = action.content;

    /// <summary>
    /// Falls back to 0, the first episode, when no content has been announced.
    /// </summary>
    private void OnAsyncLoadComplete(AsyncLoadCompleteAction action) => currentStageIndex = _content?.currentStageIndex ?? 0;
}
