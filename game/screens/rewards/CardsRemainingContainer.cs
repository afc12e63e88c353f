using System.Globalization;

namespace Vessick.Presentation;

/// <summary>Counts the cards still to be shown and lets the player skip them.</summary>
public class CardsRemainingContainer : Component
{
    [Stored] public Label? cardsRemainingLabel;
    [Stored] public BaseButton? skipButton;

    public event Action? onSkipCards;

    public void Configure(IReward reward, CurrencyAmount[] payouts)
    {
        Object.Active = true;
        UpdateLabel(payouts.Length);
        if (skipButton is null)
            return;
        skipButton.onClickActions -= SkipAction;
        skipButton.onClickActions += SkipAction;
    }

    public void UpdateLabel(int count)
    {
        if (cardsRemainingLabel is not null)
            cardsRemainingLabel.Text = count.ToString(CultureInfo.CurrentCulture);
    }

    public void SkipAction() => onSkipCards.Each();

    public void Hide()
    {
        if (skipButton is not null)
            skipButton.onClickActions -= SkipAction;
        Object.Active = false;
    }
}
