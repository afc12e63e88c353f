/*
 * Gives a row an optional info button that opens the shared dialog with what the modifier does.
 * The text is put together at the press, so it uses the modifierDataIndex of that moment. Button
 * and dialog may each be missing; with no dialog the button is switched off.
 */
namespace Plovent.Tools;

/// <summary>The view of a modifier: its info button tells what it changes, now and at its next level.</summary>
public abstract class CanvasModifierEntityView<TEntity> : CanvasRowView<TEntity> where TEntity : class, IEntity, IModifier
{
    [Stored] public Button? _infoButton;
    [Stored] public CanvasGenericDialog? _genericDialog;

    protected IDataResolver _dataResolver = null!;

    protected override void OnInject(IResolver resolver)
    {
        base.OnInject(resolver);
        _dataResolver = resolver.Resolve<IDataResolver>();
    }

    protected override void Created() => _infoButton?.Clicked += HandleInfoButtonClick;

    protected override IEnumerator InitializeEntities(Action<float>? onProgress)
    {
        _infoButton?.ControlInteractable = _genericDialog is not null;
        return Done(onProgress);
    }

    /// <summary>
    /// Each entry names its target, or "all", and then its effect. A collection without entries
    /// still gives the id line.
    /// </summary>
    protected virtual void HandleInfoButtonClick() => _genericDialog?.Show(DialogId.Modifier, "Modifier Details:",
        $"Id: {entity.modifierDataCollection.id}\n" + string.Concat(entity.modifierDataCollection.modifierDatas.Select(data =>
            $"\nModifies: {(data.affectAll ? "all" : data.modifiableId)} \n"
            + Amounts.Effect(data, _dataResolver.Resolve<IModifierGroupData>(data.modifierGroupId), entity.modifierDataIndex))));
}
