namespace Vessick.Presentation;

/// <summary>Advertises the best card that a competition pays. It looks anew each time it comes into sight.</summary>
public abstract class PrizeView : Component, IInjectable
{
    protected IResolver _resolver = null!;

    public void Inject(IResolver resolver) => _resolver = resolver;

    protected override void Enabled()
    {
        if (_resolver is not null)
            Draw();
    }

    protected abstract void Draw();

    /// <summary>The first card of a kind that the first place of the day wins; none while no day is known, or during a load, when its picture is not there.</summary>
    protected IUpgradeableCurrency? FindDailyPrize(Func<IUpgradeableCurrency, bool> isOfKind)
    {
        if (ScreenTurns.Current.IsHeldBy(ScreenHolder.Load) || _resolver.Resolve<IPvpService>().GetDailyBattleRewards() is not [var best, ..])
            return null;
        var prize = CardsAmong(best.rewardIds).FirstOrDefault(isOfKind);
        if (prize is null)
            Log.Error("Unable to find a valid reward currency in rewards tier");
        return prize;
    }

    protected IUpgradeableCurrency? FindLeaderboardPrize() => CardsAmong(_resolver.FindShownEvent()?.LeaderboardRewardIds ?? []).FirstOrDefault();

    /// <summary>The card of the last milestone that pays one; without any, what the last milestone pays.</summary>
    protected ICurrency? FindMilestonePrize()
    {
        var rewardIds = _resolver.FindShownEvent()?.GetEventRewardIds() ?? [];
        return CardsAmong(rewardIds).LastOrDefault() ?? _resolver.PayoutsOf(rewardIds).LastOrDefault().Currency;
    }

    private IEnumerable<IUpgradeableCurrency> CardsAmong(IEnumerable<string> rewardIds) =>
        _resolver.PayoutsOf(rewardIds).Select(static payout => payout.Currency).OfType<IUpgradeableCurrency>();
}

/// <summary>The prize as a small card.</summary>
public abstract class TopPrizeView : PrizeView
{
    [Stored] public RewardItemDisplay rewardItemView = null!;

    protected void SetReward(ICurrency? prize, RewardItemDisplay display)
    {
        if (prize is not null)
            display.Configure(_resolver, prize);
    }
}

public class PvpTopPrizeView : TopPrizeView
{
    [Stored] public RewardItemDisplay weaponRewardItemView = null!;

    protected override void Draw()
    {
        SetReward(FindDailyPrize(static card => card.IsCharacter), rewardItemView);
        SetReward(FindDailyPrize(static card => card.IsBattleWeapon()), weaponRewardItemView);
    }
}

public class EventTopPrizeView : TopPrizeView
{
    [Stored] public bool showLeaderboardTopPrize;

    protected override void Draw() => SetReward(showLeaderboardTopPrize ? FindLeaderboardPrize() : FindMilestonePrize(), rewardItemView);
}

/// <summary>The prize in its full size.</summary>
public abstract class TopCharacterPrizeView : PrizeView
{
    [Stored] public Image topPrizeCharacterImage = null!;
    [Stored] public Image topPrizeDecorImage = null!;

    protected void SetCharacterSprite(IUpgradeableCurrency? prize)
    {
        topPrizeDecorImage.Object.Active = prize?.IsDecorCurrency() == true;
        topPrizeCharacterImage.Object.Active = prize?.IsDecorCurrency() == false;
        if (prize is not null && _resolver.Resolve<IContentAssetDatabaseProvider>().CurrentContentAssetDatabase?.TryGetCharacterFull(prize.instanceId, out var full) == true)
            (prize.IsDecorCurrency() ? topPrizeDecorImage : topPrizeCharacterImage).Sprite = full;
    }
}

public class PvpTopCharacterPrizeView : TopCharacterPrizeView
{
    protected override void Draw() => SetCharacterSprite(FindDailyPrize(static card => card.IsCharacter));
}

public class EventTopCharacterPrizeView : TopCharacterPrizeView
{
    [Stored] public bool showLeaderboardTopPrize;

    protected override void Draw() => SetCharacterSprite((showLeaderboardTopPrize ? FindLeaderboardPrize() : null) ?? FindMilestonePrize() as IUpgradeableCurrency);
}
