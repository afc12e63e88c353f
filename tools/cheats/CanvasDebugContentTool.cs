namespace Plovent.Tools;

/// <summary>Goes to a content; one that live events run on is listed by those events.</summary>
public class CanvasDebugContentTool : CanvasDebugListTool
{
    private IStartup _startup = null!;
    private IEventService _eventService = null!;

    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        _startup = resolver.Resolve<IStartup>();
        _eventService = resolver.Resolve<IEventService>();
    }

    protected override void OnPloventInitialized(PloventInitializedAction action) =>
        _dropdown.SetOptions(_startup.contentIds.SelectMany(id => _eventService.GetUniqueEventContentIds(id).DefaultIfEmpty(id)));

    protected override void Use(string option) => _startup.SwitchContentAndTell(option);
}
