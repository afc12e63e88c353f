/*
 * Shows a row of currencies, chosen and ordered by tag, with a picture and an amount for each. The
 * group narrows the entities it is given to those with its tags and leaves the making of views to
 * the base class. CurrencyView then fills in the amount and the icon of its entity. Injection has
 * to come first, since it supplies the tag service and the icon database.
 */
using System.Collections;

namespace Marrowby.UI
{
    /// <summary>Shows the currencies that carry its tags, in the order of the tags.</summary>
    public abstract class IdleGameCurrencyGroup<TEntity, TEntityView> : IdleGameEntityGroup<TEntity, TEntityView>
        where TEntity : class, ICurrency
        where TEntityView : IdleGameEntityView<TEntity>
    {
        [Stored] public string[] currencyTags = [];

        private ITagService? _tagService;

        public string[] CurrencyTags => currencyTags;

        public override IEnumerator CreateEntityViews(TEntity[] entities, Action<float>? onProgress)
        {
            // Goes tag by tag and keeps the given order within a tag. With tags A, B and
            // currencies x(B), y(A), z(A and B) the result is y, z, x, z: z appears once per
            // matching tag. Currencies without a listed tag drop out, and an empty tag list gives
            // no views.
            TEntity[] tagged = [.. currencyTags.SelectMany(tag => entities.Where(entity => _tagService!.ContainsTag(entity.tagDatas, tag)))];
            return base.CreateEntityViews(tagged, onProgress);
        }

        protected override void OnInject(IResolver resolver)
        {
            base.OnInject(resolver);
            _tagService = resolver.Resolve<ITagService>();
        }
    }
}

namespace Vessick.Presentation
{
    public class CurrencyGroup : IdleGameCurrencyGroup<ICurrency, CurrencyView>;

    /// <summary>A currency's picture and what the player has of it.</summary>
    public class CurrencyView : IdleGameCurrencyView<ICurrency>
    {
        [Stored] public AmountCounter? currencyText;

        private IContentAssetDatabaseProvider? _databaseProvider;

        protected override void OnInject(IResolver resolver)
        {
            base.OnInject(resolver);
            _databaseProvider = resolver.Resolve<IContentAssetDatabaseProvider>();
        }

        protected override void Deinitialise()
        {
            _databaseProvider = null;
            base.Deinitialise();
        }

        protected override void CleanupView()
        {
            base.CleanupView();
            currencyText?.Clear();
        }

        protected override void UpdateCurrencyText() => currencyText?.Show(_entity!.currencySavedData.amount);

        protected override void UpdateCurrencyImage()
        {
            // Without a database or an icon the image keeps its present sprite.
            if (currencyImage is not null
                && _databaseProvider?.CurrentContentAssetDatabase?.TryGetLargeCurrencyIcon(_entity!.staticDataId, out var icon) == true)
                currencyImage.Sprite = icon;
        }
    }
}
