/*
 * Draws a crate: its pictures, its name, its primary currency and a strip of slots with cards that
 * it may give. InitializeView runs the drawing steps, and the subclass's SetupRewardDisplay is
 * expected to call SetUpgradeableCurrencyRewardDisplay. That method collects the possible cards
 * from the reward data, orders them by rarity and puts them into the slots one by one. The cards
 * shown are appended to _potentialRewards, which nothing here empties, so the subclass has to
 * clear it before each filling.
 */
using System.Collections;

namespace Marrowby.UI;

/// <summary>A view of a crate and of the cards that it can give.</summary>
public abstract class IdleGameGachaView<TEntity> : IdleGameEntityView<TEntity> where TEntity : class, IReward
{
    private const string ChanceForTerm = "UIStatic/GachaConfirmationPanel/ChanceFor";

    [Stored] public BaseButton? claimButton;
    [Stored] public Localize? gachaLocalize;
    [Stored] public Localize? chanceLocalize;
    [Stored] public Image? gachaImage;
    [Stored] public Image? gachaGlowImage;
    [Stored] public Image? primaryRewardCurrencyIcon;
    [Stored] public List<ChanceUpgradeableCurrencyImageContainer> chanceUpgradeableCurrencyImageContainers = [];
    /// <summary>
    /// Both an order and a filter: a card whose rarity id is missing here never reaches a slot, so
    /// an empty array leaves the strip empty.
    /// </summary>
    [Stored] public string[] preferredRarityDisplayOrder = [];
    [Stored] public string primaryRewardCurrencyTagId = "";

    /// <summary>The cards in the slots, in their order.</summary>
    protected readonly List<ICurrency> _potentialRewards = [];
    protected IRewardService? _rewardService;
    protected ICurrencyService? _currencyService;
    protected IDataResolver? _dataResolver;
    protected ITagService? _tagService;
    protected IContentAssetDatabaseProvider? _databaseProvider;

    /// <summary>
    /// Asks the provider anew on each use, so a changed database counts from the next drawing on;
    /// sprites already set stay until then.
    /// </summary>
    private IContentAssetDatabase? Assets => _databaseProvider?.CurrentContentAssetDatabase;

    protected override void OnInject(IResolver resolver)
    {
        base.OnInject(resolver);
        _rewardService = resolver.Resolve<IRewardService>();
        _currencyService = resolver.Resolve<ICurrencyService>();
        _dataResolver = resolver.Resolve<IDataResolver>();
        _tagService = resolver.Resolve<ITagService>();
        _databaseProvider = resolver.Resolve<IContentAssetDatabaseProvider>();
    }

    protected override void Initialise()
    {
        base.Initialise();
        // The click handler is attached here and not during a load, so Cleanup leaves it in place
        // and rebinding does not add it twice. OnClaimClicked may therefore run while no entity is
        // bound.
        if (claimButton is not null)
            claimButton.onClickActions += OnClaimClicked;
    }

    protected override void Deinitialise()
    {
        if (claimButton is not null)
            claimButton.onClickActions -= OnClaimClicked;
        base.Deinitialise();
        _rewardService = null;
        _currencyService = null;
        _dataResolver = null;
        _tagService = null;
        _databaseProvider = null;
    }

    protected override IEnumerator InitializeView(Action<float>? onProgress)
    {
        SetGachaImage();
        SetGachaLocalize();
        SetupRewardDisplay();
        SetPrimaryRewardCurrencyImage();
        yield return Wait.Frame;
    }

    protected abstract void OnClaimClicked();

    /// <summary>Subclasses empty the potential rewards, show the primary currency and have the slots filled.</summary>
    protected abstract void SetupRewardDisplay();

    protected virtual void SetGachaImage()
    {
        // Stays null without an entity, a database or an entry for this crate, and both pictures
        // are then hidden by Show. The glow keeps its last colour in that case, which does not
        // matter while it is hidden.
        GachaAssetData? data = null;
        if (_entity is not null)
            Assets?.TryGetGachaData(_entity.instanceId, out data);
        Show(gachaImage, data?.LockedImage);
        Show(gachaGlowImage, data?.GlowImage);
        if (gachaGlowImage is not null && data is not null)
            gachaGlowImage.Color = data.ForegroundColor;
    }

    protected virtual void SetPrimaryRewardCurrencyImage()
    {
        // Every way of not finding an icon, from a missing tagged currency to a missing entry,
        // leaves this null, which hides the image instead of showing the previous crate's icon.
        Sprite? icon = null;
        if (GetPrimaryCurrency() is { } currency)
            Assets?.TryGetMediumCurrencyIcon(currency.instanceId, out icon);
        Show(primaryRewardCurrencyIcon, icon);
    }

    protected virtual void SetGachaLocalize()
    {
        if (_entity is not null && gachaLocalize is not null && _themeLocalizationService is not null)
        {
            // On failure the label keeps the term it had, and only the log tells of it. The chance
            // label below has a fixed term and is set whether or not an entity is bound.
            if (QvTranslation.CheckMakeTerm(_themeLocalizationService.DynamicName, out var term, _entity.instanceId))
                gachaLocalize.Term = term;
            else
                Log.Error($"Term: '{term}' failed to localize.");
        }
        if (chanceLocalize is not null)
            chanceLocalize.Term = ChanceForTerm;
    }

    /// <summary>
    /// The first currency that the tag service returns counts, so its order decides if several
    /// carry the tag. The result is null without a service or a tagged currency.
    /// </summary>
    protected virtual ICurrency? GetPrimaryCurrency() => _tagService?.GetTaggedEntitiesWithTag<ICurrency>(primaryRewardCurrencyTagId).FirstOrDefault();

    /// <summary>The most of a currency that one draw can give.</summary>
    protected static double GetPotentialMaxCurrency(string currencyId, IGachaRewardData gachaRewardData, IRewardService rewardService) =>
        gachaRewardData.gachaSlots.Sum(slot => slot.gachaItems
            .Select(item => (rewardService.GetReward<IReward>(item.rewardId) as CurrencyReward)?.currencyRewardData)
            .Where(data => data?.currencyId == currencyId)
            .Max(data => data?.max) ?? 0);

    /// <summary>Fills the slots with the cards that the crate can give, by rarity and otherwise by chance.</summary>
    protected virtual void SetUpgradeableCurrencyRewardDisplay(IGachaReward gachaReward)
    {
        // All slots are reset before any is filled, because the loop below returns as soon as the
        // cards run out and would otherwise leave old cards visible in the remaining slots.
        foreach (var slot in chanceUpgradeableCurrencyImageContainers)
        {
            slot.Assigned = false;
            if (slot.CardObject is { } card)
                card.Active = false;
        }
        var currencies = GetPotentialCurrenciesInRarityOrder(GetPotentialUpgradeableCurrencies(gachaReward.gachaRewardData, out _));
        var next = 0;
        foreach (var slot in chanceUpgradeableCurrencyImageContainers)
        {
            // The index only moves forward, so a card refused for one slot is not offered to the
            // next. With cards A, B, C and two slots, where B is refused, slot 0 takes A, slot 1
            // skips B and takes C, and _potentialRewards gains A and C. An override of
            // TryConfigureUpgradeableCurrencyDisplay that refuses a card for one particular slot
            // would thus lose it for all later ones.
            while (next < currencies.Count && !TryConfigureUpgradeableCurrencyDisplay(slot, currencies[next]))
                next++;
            if (next == currencies.Count)
                return;
            _potentialRewards.Add(currencies[next++]);
        }
    }

    /// <summary>Every card that the crate can give, some perhaps more than once, and how many pieces at most.</summary>
    protected List<IUpgradeableCurrency> GetPotentialUpgradeableCurrencies(IGachaRewardData? gachaRewardData, out double potentialMax)
    {
        // Not yet free of duplicates: two items that can give the same card add it twice, and
        // GetPotentialCurrenciesInRarityOrder removes the repeats.
        var found = new List<IUpgradeableCurrency>();
        potentialMax = 0;
        if (gachaRewardData is null)
        {
            Log.Error("Reward data is null");
            return found;
        }
        // Fetched once and handed down, since every random reward filters the same full list.
        var all = _entityResolver!.ResolveAll<IUpgradeableCurrency>();
        foreach (var slot in gachaRewardData.gachaSlots)
        {
            // Within a slot only the largest item counts, and the slots are added up. A slot with
            // items of at most 5 and 10 pieces and another with 3 give 10 + 3 = 13. The sum mixes
            // the pieces of different cards.
            var slotMax = 0.0;
            foreach (var item in slot.gachaItems)
                slotMax = Math.Max(slotMax, AddCurrencies(_rewardService?.GetReward<IReward>(item.rewardId), all, found));
            potentialMax += slotMax;
        }
        return found;
    }

    protected virtual bool TryConfigureUpgradeableCurrencyDisplay(ChanceUpgradeableCurrencyImageContainer container, IUpgradeableCurrency currency)
    {
        if (!CanConfigureUpgradeableCurrencyDisplay(currency))
            return false;
        GetUpgradeableCurrencyDisplayInfo(currency, out var sprite, out var color);
        ConfigureUpgradeableCurrencyDisplay(container, sprite, color);
        return true;
    }

    /// <summary>
    /// The single test for what may appear in the strip. An override that admits other kinds must
    /// also extend GetUpgradeableCurrencyDisplayInfo, which looks up a portrait for these two only.
    /// </summary>
    protected virtual bool CanConfigureUpgradeableCurrencyDisplay(IUpgradeableCurrency currency) => currency.IsCharacter || currency.IsGenerator;

    protected virtual void GetUpgradeableCurrencyDisplayInfo(IUpgradeableCurrency currency, out Sprite? sprite, out Color color)
    {
        // Defaults that remain when the database or an entry is missing: the card is still shown,
        // on black and without a picture.
        sprite = null;
        color = Color.Black;
        if (Assets is not { } assets)
            return;
        var rarity = currency.upgradeableCurrencyData.rarityId;
        // Generators have their own colour table, so the same rarity id can give a different
        // colour for a generator than for a character.
        var found = currency.IsGenerator
            ? assets.GlobalAssetDatabase.TryGetGeneratorRarityColor(rarity, out var rarityColor)
            : assets.GlobalAssetDatabase.TryGetRarityColor(rarity, out rarityColor);
        if (found)
            color = rarityColor;
        if (currency.IsGenerator || currency.IsCharacter)
            assets.TryGetCharacterPortrait(currency.instanceId, out sprite);
    }

    protected virtual void ConfigureUpgradeableCurrencyDisplay(ChanceUpgradeableCurrencyImageContainer container, Sprite? sprite, Color color)
    {
        if (container.CardObject is { } card)
            card.Active = true;
        if (container.RarityBackgroundImage is { } background)
            background.Color = color;
        if (container.UpgradeableCurrencyImage is { } picture)
            picture.Sprite = sprite;
        // Set even if parts of the slot are missing, so it tells that a card was given to the
        // slot, not that a picture was found.
        container.Assigned = true;
    }

    /// <summary>A picture that content does not have is hidden.</summary>
    private static void Show(Image? image, Sprite? sprite)
    {
        if (image is null)
            return;
        image.Sprite = sprite;
        // Setting a sprite also makes the object active again, so an image hidden for one crate
        // returns for the next.
        image.Object.Active = sprite is not null;
    }

    /// <summary>Adds the cards that a reward of the crate can be, and answers its most pieces.</summary>
    private double AddCurrencies(IReward? reward, IUpgradeableCurrency[] all, List<IUpgradeableCurrency> found)
    {
        // Leads from a reward to cards: a currency reward names one directly, while the random
        // ones are looked up by instance id and matched by tags. Anything else, null included,
        // adds no card and counts 0.
        switch (reward)
        {
            case ICurrencyReward { currencyRewardData: var data }:
                // An ordinary currency is not a card, so its amount must not enter the count of
                // pieces.
                if (_currencyService?.GetCurrency(data.currencyId) is not IUpgradeableCurrency currency)
                    return 0;
                found.Add(currency);
                return data.max;
            case IRandomObtainedCurrencyReward:
                return AddTagged(_dataResolver?.Resolve<IRandomObtainedCurrencyRewardData>(reward.instanceId), isObtained: true);
            case IRandomUnobtainedCurrencyReward:
                return AddTagged(_dataResolver?.Resolve<IRandomUnobtainedCurrencyRewardData>(reward.instanceId), isObtained: false);
            default:
                return 0;
        }

        double AddTagged(IBaseRandomCurrencyRewardData? data, bool isObtained)
        {
            if (data is null)
                return 0;
            // The list only grows, so an unchanged count means that no card matched. If it held 4
            // and two match, it holds 6 and data.max is the answer; if none match and a fallback
            // is named, the fallback adds its cards and gives its own maximum. Fallbacks can lead
            // to further fallbacks, so such a chain has to end.
            var before = found.Count;
            found.AddRange(GetUpgradeableCurrenciesFromRewardSpecifications(all, isObtained, data.tagConsumerData.targetTagIds));
            return found.Count == before && data.fallbackRewardId.Length > 0
                ? AddCurrencies(_rewardService?.GetReward<IReward>(data.fallbackRewardId), all, found)
                : data.max;
        }
    }

    /// <summary>A reward of cards not yet obtained can give the others too.</summary>
    private IEnumerable<IUpgradeableCurrency> GetUpgradeableCurrenciesFromRewardSpecifications(IUpgradeableCurrency[] all, bool obtained, string[] targetTags) =>
        all.Where(currency => currency.available && (!obtained || currency.obtained) && _tagService!.ContainsAnyTags(currency.tagDatas, targetTags));

    /// <summary>Each card once, grouped by rarity; cards of a rarity that the order does not name are left out.</summary>
    private List<IUpgradeableCurrency> GetPotentialCurrenciesInRarityOrder(List<IUpgradeableCurrency> currencies)
    {
        var ordered = new List<IUpgradeableCurrency>();
        // Except drops repeats within the list as well as cards already placed, and the random
        // sort key shuffles each rarity anew on every call. Cards a (common), b (rare), a with the
        // order rare, common give b, a. ToList finishes reading the ordered list before AddRange
        // changes it.
        foreach (var rarity in preferredRarityDisplayOrder)
            ordered.AddRange(currencies.Where(currency => currency.rarityData?.id == rarity).Except(ordered).OrderBy(static _ => EngineRandom.Range(0f, 1f)).ToList());
        return ordered;
    }
}

/// <summary>One card slot in a crate's strip of possible rewards.</summary>
public class ChanceUpgradeableCurrencyImageContainer
{
    /// <summary>
    /// Any of the three may be unset, as after the parameterless constructor, so the view checks
    /// each before using it.
    /// </summary>
    [Stored] private SceneObject? _cardObject;
    [Stored] private Image? _rarityBackgroundImage;
    [Stored] private Image? _upgradeableCurrencyImage;

    public ChanceUpgradeableCurrencyImageContainer() { }

    public ChanceUpgradeableCurrencyImageContainer(SceneObject cardObject, Image rarityBackgroundImage, Image upgradeableCurrencyImage)
    {
        _cardObject = cardObject;
        _rarityBackgroundImage = rarityBackgroundImage;
        _upgradeableCurrencyImage = upgradeableCurrencyImage;
    }

    public SceneObject? CardObject => _cardObject;
    public Image? RarityBackgroundImage => _rarityBackgroundImage;
    public Image? UpgradeableCurrencyImage => _upgradeableCurrencyImage;

    /// <summary>Whether the slot shows a card.</summary>
    public bool Assigned { get; set; }
}
