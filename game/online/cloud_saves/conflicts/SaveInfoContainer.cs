using System.Globalization;
using Plovent.Tools.Common;
using Vessick.CloudSaves.SaveFileOverview;

namespace Vessick.Presentation;

/// <summary>Shows one save by its episode, its time and its purses, with a button to choose it.</summary>
public class SaveInfoContainer : RegisteredHolmBehaviour
{
    [Stored] public Label _softCurrencyTMP = null!;
    [Stored] public Label _hardCurrencyTMP = null!;
    [Stored] public Label _battleCurrencyTMP = null!;
    [Stored] public Label _currentEpisodeTMP = null!;
    [Stored] public Label _lastSaveDateTMP = null!;
    [Stored] public BaseButton chooseSavebutton = null!;
    [Stored] public ButtonStateSprites recommendedSprites = new();
    [Stored] public ButtonStateSprites plainSprites = new();

    public event Action? ChooseCloudSaveButtonPressed;

    /// <summary>In the player's own time and manner.</summary>
    public static string GetFormattedDateTimeString(string text)
    {
        if (CloudSaveHelpers.ParseTime(text) is { } time)
            return time.ToLocalTime().ToString("G", CultureInfo.CurrentCulture);
        Log.Warning($"Unable to format date string {text} to a valid local time, rendering original string.");
        return text;
    }

    public void UpdateContainerInfo(SaveFileOverviewInfo info)
    {
        _softCurrencyTMP.Text = Shortened(info.NumSoftCurrency);
        _battleCurrencyTMP.Text = Shortened(info.NumBattleCurrency);
        _hardCurrencyTMP.Text = Shortened(info.NumHardCurrency);
        _currentEpisodeTMP.Text = QvTranslation.Say("UIStatic/AccountLinkPanel/CurrentEpisode", info.CurrentEpisode);
        _lastSaveDateTMP.Text = QvTranslation.Say("UIStatic/AccountLinkPanel/LastSaveData", GetFormattedDateTimeString(info.LastSaveDate));
    }

    public void PopulateDummyValues() => UpdateContainerInfo(new SaveFileOverviewInfo("1", CloudSaveHelpers.FormatTime(GameTime.UtcNow), "0", "0", "0"));

    public void SetButtonEnabledState(bool isEnabled) => chooseSavebutton.Interactable = isEnabled;

    public void Recommend(bool isRecommended) => chooseSavebutton.SetStateSprites(isRecommended ? recommendedSprites : plainSprites);

    protected override void Initialise()
    {
        base.Initialise();
        chooseSavebutton.onClickActions += OnClickChooseSaveButton;
    }

    protected override void Deinitialise()
    {
        chooseSavebutton.onClickActions -= OnClickChooseSaveButton;
        base.Deinitialise();
    }

    private static string Shortened(string amount) => NumberFormatter.FormatDouble(double.Parse(amount, CultureInfo.InvariantCulture), roundDown: true);

    private void OnClickChooseSaveButton() => ChooseCloudSaveButtonPressed?.Invoke();
}
