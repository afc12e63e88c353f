/*
 * Fills a fighter's card in one call: Configure sets the rarity colour, the portrait, the health
 * and the overlay of the defeated. Pictures and colours come from the database provider, so Inject
 * has to run before Configure. TriggerScoreContributionAnimation stands apart:
 * CountingVictoryContainer calls it when this fighter's share of the prize is counted.
 */
using System.Numerics;
using Plovent.Tools.Common;

namespace Vessick.Presentation;

/// <summary>A fighter's card on the result: what health is left, or that the fighter is out.</summary>
public class CharacterBattleView : Component, IInjectable
{
    public const string IsUpgraded = "isUpgraded";

    [Stored] public Image portraitImage = null!;
    [Stored] public Image backgroundImage = null!;
    [Stored] public Label healthLabel = null!;
    [Stored] public Image healthSlider = null!;
    [Stored] public SceneObject victoryHealthIcon = null!;
    [Stored] public SceneObject defeatHealthIcon = null!;
    [Stored] public StateAnimator animator = null!;

    /// <summary>What stands on it pops in.</summary>
    [Stored] public SceneObject defeatedOverlay = null!;

    [Stored] public Color defeatedTint = Color.White;
    [Stored] public float animationDelay = 0.5f;
    [Stored] public float animationDuration = 0.8f;
    [Stored] public float animationScale = 1;
    [Stored] public float animatorSpeed = 2.5f;

    private IContentAssetDatabaseProvider _databaseProvider = null!;

    public void Inject(IResolver resolver) => _databaseProvider = resolver.Resolve<IContentAssetDatabaseProvider>();

    public void Configure(string fighterId, string rarityId, int currentHealth, int maxHealth)
    {
        SetRarityColor(rarityId);
        SetFighterSprite(fighterId);
        SetFighterHealth(currentHealth, maxHealth);
        SetDefeatedOverlay(currentHealth);
    }

    public void TriggerScoreContributionAnimation() => animator.SetTrigger(IsUpgraded);

    protected override void Created() => animator.Speed = animatorSpeed;

    private void SetRarityColor(string rarityId)
    {
        // An unknown rarity is logged and leaves the background in the colour it had.
        if (_databaseProvider.ColourOfRarity(rarityId) is { } colour)
            backgroundImage.Color = colour;
        else
            Log.Warning("No color found for: " + rarityId);
    }

    private void SetFighterSprite(string fighterId)
    {
        if (_databaseProvider.PortraitOf(fighterId) is { } portrait)
            portraitImage.Sprite = portrait;
        else
            Log.Warning("No portrait found for: " + fighterId);
    }

    private void SetFighterHealth(int current, int max)
    {
        healthLabel.Text = NumberFormatter.FormatDouble(current, roundDown: true);
        // The cast keeps the fraction: 30 of 120 gives 0.25 and not 0. A maximum of 0 is taken as
        // 1, so nothing is divided by zero.
        healthSlider.FillAmount = (float)current / Math.Max(1, max);
        (victoryHealthIcon.Active, defeatHealthIcon.Active) = (current > 0, current < 1);
    }

    private void SetDefeatedOverlay(int currentHealth)
    {
        defeatedOverlay.Active = currentHealth == 0;
        if (!defeatedOverlay.Active)
            return;
        // The first graphic found is passed over and keeps its colour and size.
        foreach (var piece in defeatedOverlay.FindAllBelow<Graphic>(includeInactive: true).Skip(1))
        {
            piece.Color = defeatedTint;
            // A pop-in left from an earlier Configure would go on changing the scale, so it is
            // ended before the piece shrinks to nothing.
            Tweens.Kill(piece.Object);
            piece.Object.LocalScale = Vector2.Zero;
            // Unscaled, so a slowed or halted game clock does not hold it up. Whatever
            // animationScale is, the piece ends at scale 1.
            piece.Object.ScaleTo(animationScale, animationDuration).Delayed(animationDelay).Eased(Ease.OutBounce).Unscaled()
                .OnComplete(() => piece.Object.LocalScale = Vector2.One);
        }
    }
}
