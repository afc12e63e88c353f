using System.Collections;

namespace Marrowby.UI;

/// <summary>A screen that is both a panel of the panel manager and a group of entity views.</summary>
public abstract class IdleGameEntityPanel<TEntity, TEntityView> : IdleGameEntityGroup<TEntity, TEntityView>, IPanel
    where TEntity : class, IEntity
    where TEntityView : IdleGameEntityView<TEntity>
{
    [Stored] public BaseButton? closeButton;
    [Stored] public bool pauseTime;
    [Stored] public bool HideWithAnimation;
    [Stored] public PanelShowType panelShowType;
    [Stored] public DisplayPriority displayPriority;
    [Stored] public Component? panelCanOverlapAtSameTime;
    [Stored] public Component? panelCanOverlapAtAnyTime;

    protected bool isBeingPresented;
    protected PanelBackButtonAction backButtonAction;

    public PanelShowType ShowType => panelShowType;
    public DisplayPriority DisplayPriority => displayPriority;
    public IPanel? PanelCanOverlapAtSameTime => panelCanOverlapAtSameTime as IPanel;
    public IPanel? PanelCanOverlapAtAnyTime => panelCanOverlapAtAnyTime as IPanel;
    public virtual bool PauseTime { get => pauseTime; set => pauseTime = value; }

    public virtual void LoadPanel() { }

    public void Show() => Show(PanelBackButtonAction.Close);

    public void Show(PanelBackButtonAction backButtonAction) { }

    public void Show(Action? hideAction, PanelBackButtonAction backButtonAction) { }

    public void ShowFromQueue() => Show(backButtonAction);

    public bool Queue() => false;

    public void ShowIgnoreQueue() { }

    public virtual void Hide() { }

    public void Close() => ClosePanel();

    public virtual void HideComplete() { }

    public virtual void OnBackPressed() { }

    public virtual void InstantShow() { }

    public virtual void InstantHide() { }

    public string Name() => Object.Name;

    public void SetPanelOffset(int offset) { }

    public bool IsBeingPresented() => isBeingPresented;

    protected virtual void HandleCloseButton() => ClosePanel();

    protected virtual void ClosePanel() { }

    protected virtual void OnQueue() { }

    protected virtual void OnShow() { }

    protected virtual void OnResume() { }

    protected virtual void OnHide() { }

    protected void CloseThenDo(Action action) { }

    protected bool IsActiveAndPresented() => false;

    protected bool CheckIfAlreadyShown() => false;
}

/// <summary>An entity panel that shows only some of the entities it is given.</summary>
public abstract class IdleGameFilteredEntityPanel<TEntity, TEntityView> : IdleGameEntityPanel<TEntity, TEntityView>
    where TEntity : class, IEntity
    where TEntityView : IdleGameEntityView<TEntity>
{
    protected abstract TEntity[] ApplyFilter(TEntity[] entities);
}

/// <summary>An entity panel of the cards that carry any of its tags.</summary>
public abstract class IdleGameUpgradableCurrencyPanel<TEntity, TEntityView> : IdleGameFilteredEntityPanel<TEntity, TEntityView>
    where TEntity : class, IUpgradeableCurrency
    where TEntityView : IdleGameEntityView<TEntity>
{
    [Stored] public string[] includeAnyTags = [];

    protected ITagService? _tagService;

    protected override TEntity[] ApplyFilter(TEntity[] entities) => entities;

    protected TEntity[] FilterUpgradeableCurrency(TEntity[] entities, Func<ITagData[], string[], bool>? tagCompare, string[]? tagIdsToCheckFor, bool include) => entities;
}

/// <summary>Lays the world's generators out in a zigzag column.</summary>
public abstract class IdleGameGeneratorGroup<TEntity, TEntityView> : IdleGameEntityGroup<TEntity, TEntityView>
    where TEntity : class, IGeneratorEntity
    where TEntityView : IdleGameEntityView<TEntity>
{
    [Stored] public float horizontalOffset;
    [Stored] public float generatorVerticalSpacing = 2;
    [Stored] public float zOffsetBetweenGenerators = -1;

    protected IActionService? _actionService;

    protected virtual void SetUpGeneratorPlacement<T>(T[] views) where T : Component { }
}
