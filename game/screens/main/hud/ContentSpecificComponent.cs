/*
 * Switches its object on or off according to the kind of content that is loaded. Inject subscribes
 * to the action that announces a content and also checks the one named in the user's save, in case
 * it is there already. Both ways end in RefreshStateForContent, which works until Destroyed clears
 * the action service.
 */
namespace Vessick.Presentation;

/// <summary>Shows its object only in the kinds of content it is meant for.</summary>
public class ContentSpecificComponent : Component, IInjectable
{
    [Stored] public ContentType targetContentType;

    private IActionService? _actionService;
    private string _originalObjectName = "";

    [Flags]
    public enum ContentType
    {
        None = 0,
        MainGame = 1,
        Event = 2,
        Battle = 4,
    }

    /// <summary>Views inject their parts anew whenever they make some.</summary>
    public virtual void Inject(IResolver resolver)
    {
        _originalObjectName = Object.Name;
        // Inject may run repeatedly; the null check keeps the handler from being subscribed more
        // than once.
        if (_actionService is null)
        {
            _actionService = resolver.Resolve<IActionService>();
            _actionService.Subscribe<ContentInitializedAction>(OnContentInitialized, 500);
        }
        var contentId = resolver.Resolve<IUserSavedData>()?.contentInstanceId;
        if (!string.IsNullOrEmpty(contentId) && resolver.CanResolve<IContent>(contentId))
            RefreshStateForContent(resolver.Resolve<IContent>(contentId));
    }

    public void RefreshStateForContent(IContent content)
    {
        if (_actionService is null)
        {
            Log.Warning("RefreshStateForContent was still called when _actionService was null.Aborting state refresh on " + _originalObjectName
                + " that was likely destroyed. Consider investigating how this object is still subscribed to this action.");
            return;
        }
        var contentType = content.IsEvent() ? ContentType.Event : ContentType.MainGame;
        if (content.IsBattleSystemEnabled())
            contentType |= ContentType.Battle;
        // HasFlag asks for all target flags: MainGame with Battle (5) needs a main game that has
        // battles, while Event (2) also matches an event with battles (6). None is tested apart,
        // because HasFlag(0) is true for any value.
        Object.Active = targetContentType != ContentType.None && contentType.HasFlag(targetContentType);
    }

    protected override void Destroyed()
    {
        _actionService?.Unsubscribe<ContentInitializedAction>(OnContentInitialized);
        _actionService = null;
    }

    private void OnContentInitialized(ContentInitializedAction action) => RefreshStateForContent(action.content);
}
