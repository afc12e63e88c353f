/*
 * Turns an array of entities into as many views and initializes them one at a time.
 * CreateEntityViews is a coroutine: creating the views makes up the first half of its progress,
 * initializing them the second. A new fill can begin while an older one is still waiting, so the
 * fills are numbered and the older one gives way. The classes below mostly just fix the two types;
 * the panel of upgradeable currencies also sorts its rows.
 */
namespace Plovent.Tools;

/// <summary>Shows one view for each entity of a kind, and is hidden without any. Its first view is what the others are copied from.</summary>
public abstract class CanvasEntityPanel<TEntity, TEntityView> : CanvasView
    where TEntity : class, IEntity where TEntityView : CanvasEntityView<TEntity>
{
    private TEntityView[] _entityViews = [];
    /// <summary>
    /// The number of the newest fill. A running fill compares it with its own local copy to learn
    /// that it was overtaken.
    /// </summary>
    private int _fills;

    public TEntityView[] entityViews => _entityViews;

    /// <summary>Loads the views one after another. A newer fill takes the same views, and so ends this one.</summary>
    public virtual IEnumerator CreateEntityViews(TEntity[] entities, Action<float>? onProgress)
    {
        var fill = ++_fills;
        CleanupEntityViews();
        // Left empty until the callback hands over the new views, so a cleanup in between does not
        // touch the old ones again.
        _entityViews = [];
        yield return CreateViews<TEntityView>(entities.Length, progress => onProgress?.Invoke(progress * 0.5f), views => _entityViews = views);
        // Views and entities are matched by index below, so view i shows entities[i].
        Object.Active = _entityViews.Length > 0;
        for (var i = 0; i < _entityViews.Length; i++)
        {
            // Declared inside the loop so that each view's callback has its own flag; a late
            // callback from one view cannot end the wait for the next.
            var isDone = false;
            _entityViews[i].Cleanup();
            _entityViews[i].Initialize(entities[i].instanceId, null, _ => isDone = true);
            // The second condition frees a fill whose view was taken over by a newer one and may
            // not report back to it.
            while (!isDone && fill == _fills)
                yield return null;
            if (fill != _fills)
                break;
            // With four views this reports 0.5, 0.625, 0.75 and 0.875; the final 1 comes after the
            // loop.
            onProgress?.Invoke(0.5f + 0.5f * i / _entityViews.Length);
        }

        // Also reached with no entities and after an overtaken fill, so a caller that waits for 1
        // gets it in those cases too.
        onProgress?.Invoke(1);
    }

    public virtual void CleanupEntityViews()
    {
        foreach (var view in _entityViews)
            view.Cleanup();
    }

    protected override void OnInject(IResolver resolver) { }
}

public class CanvasBoostPanel : CanvasEntityPanel<IBoost, CanvasBoostView>;

public class CanvasCollectorPanel : CanvasEntityPanel<ICollectorEntity, CanvasCollectorView>;

public class CanvasContentPanel : CanvasEntityPanel<IContent, CanvasContentView>;

public class CanvasCurrencyPanel : CanvasEntityPanel<ICurrency, CanvasCurrencyView>;

public class CanvasEventPanel : CanvasEntityPanel<IEventSettings, CanvasEventView>;

public class CanvasGeneratorPanel : CanvasEntityPanel<IGeneratorEntity, CanvasGeneratorView>;

public class CanvasGoalPanel : CanvasEntityPanel<IGoal, CanvasGoalView>;

public class CanvasGoalTrackPanel : CanvasEntityPanel<IGoalTrack, CanvasGoalTrackView>;

public class CanvasMilestonePanel : CanvasEntityPanel<IMilestone, CanvasMilestoneView>;

public class CanvasMilestoneTrackPanel : CanvasEntityPanel<IMilestoneTrack, CanvasMilestoneTrackView>;

public class CanvasStagePanel : CanvasEntityPanel<IStage, CanvasStageView>;

/// <summary>
/// The entity type is IBoost and not ITimedBoost, because CanvasTimedBoostView inherits
/// CanvasEntityView of IBoost and the constraint demands the same type.
/// </summary>
public class CanvasTimedBoostPanel : CanvasEntityPanel<IBoost, CanvasTimedBoostView>;

public class CanvasTimedRewardPanel : CanvasEntityPanel<ITimedReward, CanvasTimedRewardView>;

public class CanvasTimedTrackPanel : CanvasEntityPanel<ITimedTrack, CanvasTimedTrackView>;

public class CanvasTrackGoalPanel : CanvasEntityPanel<IGoal, CanvasTrackGoalView>;

/// <summary>Keeps the cards sorted: first those that the player can do most with.</summary>
public class CanvasUpgradeableCurrencyPanel : CanvasEntityPanel<IUpgradeableCurrency, CanvasUpgradeableCurrencyView>
{
    public override IEnumerator CreateEntityViews(IUpgradeableCurrency[] entities, Action<float>? onProgress)
    {
        yield return base.CreateEntityViews(entities, onProgress);
        // Sorting comes last because it skips views that have no entity yet.
        ReorderUpgradeableCurrencies();
    }

    public virtual void ReorderUpgradeableCurrencies()
    {
        // Order uses the views' own comparison. Each view in turn is sent to the end, so the last
        // one moved stands last: sorted views A, B, C end up as A, B, C whatever their places
        // were. Views without an entity are left where they are.
        foreach (var view in entityViews.Where(view => view.entity is not null).Order())
            view.Object.SiblingIndex = int.MaxValue;
    }
}
