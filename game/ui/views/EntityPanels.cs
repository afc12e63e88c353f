using System.Collections;
using System.Numerics;

namespace Marrowby.UI;

/// <summary>
/// A screen that is both a panel of the panel manager and a group of entity views. It cannot derive from <see cref="Panel"/> as well,
/// so it repeats its members; what they do is written once, in <see cref="PanelConduct"/>.
/// </summary>
public abstract class IdleGameEntityPanel<TEntity, TEntityView> : IdleGameEntityGroup<TEntity, TEntityView>, IPanelHooks
    where TEntity : class, IEntity
    where TEntityView : IdleGameEntityView<TEntity>
{
    [Stored] public BaseButton? closeButton;
    [Stored] public bool pauseTime;
    [Stored] public bool HideWithAnimation;
    [Stored] public PanelShowType panelShowType;
    [Stored] public DisplayPriority displayPriority;
    [Stored, RequireInterface(typeof(IPanel))] public Component? panelCanOverlapAtSameTime;
    [Stored, RequireInterface(typeof(IPanel))] public Component? panelCanOverlapAtAnyTime;

    private readonly PanelConduct _conduct;
    private Vector2? _initialPosition;

    protected IdleGameEntityPanel() => _conduct = new PanelConduct(this);

    public PanelShowType ShowType => panelShowType;
    public DisplayPriority DisplayPriority => displayPriority;
    public IPanel? PanelCanOverlapAtSameTime => panelCanOverlapAtSameTime as IPanel;
    public IPanel? PanelCanOverlapAtAnyTime => panelCanOverlapAtAnyTime as IPanel;
    public virtual bool PauseTime { get => pauseTime; set => pauseTime = value; }

    /// <summary>Where the panel lay when it was first asked for.</summary>
    public Vector2 InitialPosition => _initialPosition ??= Object.GetOrAdd<Box>().AnchoredPosition;

    public virtual void LoadPanel() { }

    public void Show() => Show(PanelBackButtonAction.Close);

    public void Show(PanelBackButtonAction backButtonAction) => _conduct.Show(backButtonAction);

    public void Show(Action? hideAction, PanelBackButtonAction backButtonAction) => _conduct.Show(hideAction, backButtonAction);

    public void ShowFromQueue() => Show(_conduct.BackButtonAction);

    public bool Queue() => _conduct.Queue();

    public void ShowIgnoreQueue() => _conduct.ShowIgnoreQueue();

    public virtual void Hide() => _conduct.Hide();

    public void Close() => ClosePanel();

    public virtual void HideComplete() => _conduct.HideComplete();

    public virtual void OnBackPressed() => _conduct.OnBackPressed();

    public virtual void InstantShow() => Object.Active = true;

    public virtual void InstantHide() => Object.Active = false;

    public string Name() => Object.Name;

    public void SetPanelOffset(int offset) => _conduct.SetOffset(offset);

    public bool IsBeingPresented() => _conduct.IsBeingPresented;

    bool IPressGate.TakesPresses => _conduct.TakesPresses;

    BaseButton? IPanelHooks.CloseButton { get => closeButton; set => closeButton = value; }

    bool IPanelHooks.HidesWithAnimation { get => HideWithAnimation; set => HideWithAnimation = value; }

    DisplayPriority IPanelHooks.Priority { set => displayPriority = value; }

    void IPanelHooks.HandleCloseButton() => HandleCloseButton();

    void IPanelHooks.ClosePanel() => ClosePanel();

    void IPanelHooks.OnQueue() => OnQueue();

    void IPanelHooks.OnShow() => OnShow();

    void IPanelHooks.OnResume() => OnResume();

    void IPanelHooks.OnHide() => OnHide();

    protected override void Initialise()
    {
        base.Initialise();
        _conduct.Initialise();
    }

    protected override void Deinitialise()
    {
        _conduct.Deinitialise();
        base.Deinitialise();
    }

    protected virtual void HandleCloseButton() => ClosePanel();

    protected virtual void ClosePanel() => _conduct.Close();

    protected virtual void OnQueue() { }

    protected virtual void OnShow() { }

    protected virtual void OnResume() { }

    protected virtual void OnHide() { }

    protected void CloseThenDo(Action action) => _conduct.CloseThenDo(action);

    protected bool IsActiveAndPresented() => _conduct.IsActiveAndPresented;

    protected bool CheckIfAlreadyShown() => _conduct.ResumeIfShown();
}

/// <summary>An entity panel that shows only some of the entities it is given.</summary>
public abstract class IdleGameFilteredEntityPanel<TEntity, TEntityView> : IdleGameEntityPanel<TEntity, TEntityView>
    where TEntity : class, IEntity
    where TEntityView : IdleGameEntityView<TEntity>
{
    public override IEnumerator CreateEntityViews(TEntity[] entities, Action<float>? onProgress) =>
        base.CreateEntityViews(ApplyFilter(entities), progress => onProgress?.Invoke(progress * 0.5f));

    protected abstract TEntity[] ApplyFilter(TEntity[] entities);
}

/// <summary>An entity panel of the cards that carry any of its tags.</summary>
public abstract class IdleGameUpgradableCurrencyPanel<TEntity, TEntityView> : IdleGameFilteredEntityPanel<TEntity, TEntityView>
    where TEntity : class, IUpgradeableCurrency
    where TEntityView : IdleGameEntityView<TEntity>
{
    [Stored] public string[] includeAnyTags = [];

    protected ITagService? _tagService;

    protected override void OnInject(IResolver resolver)
    {
        _tagService = resolver.Resolve<ITagService>();
        base.OnInject(resolver);
    }

    protected override TEntity[] ApplyFilter(TEntity[] entities) =>
        FilterUpgradeableCurrency(entities, _tagService is null ? null : _tagService.ContainsAnyTags, includeAnyTags, include: true);

    /// <summary>Keeps the cards that match, or with <paramref name="include"/> false those that do not.</summary>
    protected static TEntity[] FilterUpgradeableCurrency(
        TEntity[] entities, Func<ITagData[], string[], bool>? tagCompare, string[]? tagIdsToCheckFor, bool include)
    {
        if (tagCompare is null)
        {
            Log.Warning("tagCompare method is set to null. Returning unfiltered array");
            return entities;
        }
        if (tagIdsToCheckFor is not { Length: > 0 })
        {
            Log.Warning($"tagIdsToCheckFor {tagIdsToCheckFor?.GetType().Name ?? "null"} is null or empty. Returning unfiltered array");
            return entities;
        }
        return Array.FindAll(entities, entity => tagCompare(entity.tagDatas, tagIdsToCheckFor) == include);
    }
}

/// <summary>
/// Lays the world's generators out in a zigzag column. Its canvas holds two prototypes: one for the left side and one for the right.
/// </summary>
public abstract class IdleGameGeneratorGroup<TEntity, TEntityView> : IdleGameEntityGroup<TEntity, TEntityView>
    where TEntity : class, IGeneratorEntity
    where TEntityView : IdleGameEntityView<TEntity>
{
    /// <summary>Half the distance between the two sides.</summary>
    [Stored] public float horizontalOffset;
    [Stored] public float generatorVerticalSpacing = 2;
    [Stored] public float zOffsetBetweenGenerators = -1;

    protected IActionService? _actionService;

    protected override void OnInject(IResolver resolver)
    {
        base.OnInject(resolver);
        _actionService = resolver.Resolve<IActionService>();
    }

    protected override void Deinitialise()
    {
        _actionService = null;
        base.Deinitialise();
    }

    protected override IEnumerator CreateViews<T>(int count, Action<float>? onProgress, Action<T[]>? onComplete)
    {
        T[] views = [];
        yield return base.CreateViews<T>(count, progress => onProgress?.Invoke(progress * 0.5f), made => views = made);
        onProgress?.Invoke(0.8f);
        SetUpGeneratorPlacement(views);
        onProgress?.Invoke(1);
        onComplete?.Invoke(views);
    }

    protected override SceneObject SelectPrototype<T>(int index, T[] existingViews) => existingViews[index % Math.Min(2, existingViews.Length)].Object;

    protected override SceneObject? SelectParent<T>(int index, T[] existingViews) => SelectPrototype(index, existingViews).Parent;

    protected virtual void SetUpGeneratorPlacement<T>(T[] views) where T : Component
    {
        if (views.Length == 0)
            PloventLog.LogError($"No Components of type <b>{typeof(T).Name}s</b> found in GeneratorPanel.");
        for (var i = 0; i < views.Length; i++)
        {
            var place = views[i].Object;
            place.LocalPosition = new Vector2(i % 2 == 0 ? -horizontalOffset : horizontalOffset, generatorVerticalSpacing * (i + 1));
            place.LocalDepth = zOffsetBetweenGenerators * (i + 1);
        }
    }
}
