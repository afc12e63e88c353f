/*
 * Gives a row an info button that opens the shared dialog with a text about the entity. The text
 * is built at the moment of the press: first the id, then an entry for each modifier that acts on
 * the entity and comes from an obtained card with a fitting tag. Subclasses can replace the whole
 * body or one of its two parts. The amounts are worded by Amounts.Effect from the modifier, its
 * group and the level index of the card.
 */
using System.Text;

namespace Plovent.Tools;

/// <summary>The view of something that modifiers act on: its info button lists the cards among them.</summary>
public abstract class CanvasModifiableEntityView<TEntity> : CanvasRowView<TEntity> where TEntity : class, IEntity, IModifiable
{
    [Stored] public FlatButton _infoButton = null!;
    [Stored] public CanvasGenericDialog? _genericDialog;

    /// <summary>Only cards with one of these tags are worth listing.</summary>
    [Stored] public string[] _targetCurrencyTags = [];

    protected IDataResolver _dataResolver = null!;

    private ITagService _tagService = null!;
    private IModifierService _modifierService = null!;

    protected override void OnInject(IResolver resolver)
    {
        base.OnInject(resolver);
        _dataResolver = resolver.Resolve<IDataResolver>();
        _modifierService = resolver.Resolve<IModifierService>();
        _tagService = resolver.Resolve<ITagService>();
    }

    protected override void Created() => _infoButton.Clicked += HandleInfoButtonClick;

    protected override IEnumerator InitializeEntities(Action<float>? onProgress)
    {
        // The dialog is optional; without one the button is switched off, as a press would show
        // nothing.
        _infoButton.ControlInteractable = _genericDialog is not null;
        return Done(onProgress);
    }

    protected virtual void HandleInfoButtonClick()
    {
        var builder = new StringBuilder();
        BuildBody(builder);
        // The title takes the runtime type of the entity, so a class named Generator gives
        // "Generator Details:". The Modifier kind counts as an answer in the dialog, which
        // therefore hides its toggle for silencing. If another dialog is up, this one is queued.
        _genericDialog?.Show(DialogId.Modifier, entity.GetType().Name + " Details:", builder.ToString());
    }

    protected virtual void BuildBody(StringBuilder builder)
    {
        BuildBodyId(builder);
        BuildBodyModifiableInfo(builder);
    }

    protected virtual void BuildBodyId(StringBuilder builder) => builder.Append($"id: {entity.staticDataId} \n\n");

    protected virtual void BuildBodyModifiableInfo(StringBuilder builder)
    {
        foreach (var card in _modifierService.GetModifiersAffectingModifiable(entity).OfType<IUpgradeableCurrency>())
        {
            if (!card.obtained || !_tagService.ContainsAnyTags(card.tagDatas, _targetCurrencyTags))
                continue;
            // A card may carry modifiers for other targets too. If it has one for "a", one for "b"
            // and one that affects all, the entity "a" lists two entries, each with the id of the
            // card.
            foreach (var data in card.modifierDataCollection.modifierDatas.Where(data => data.affectAll || data.modifiableId == entity.modifiableData.modifiableId))
                builder.Append($"Modifier\nId: {card.modifierId} \n")
                    .Append(Amounts.Effect(data, _dataResolver.Resolve<IModifierGroupData>(data.modifierGroupId), card.modifierDataIndex)).Append('\n');
        }
    }
}
