/*
 * Chooses and plays the sounds of rewards, in two independent components. DooberAudio maps a
 * reward type to a sound group and plays it after a delay. RewardPanelAudio follows the reward
 * view: it keeps the id of the current payout and turns it into a sound when PlayRewardSound is
 * called. HoldBreath, called before that, makes the next reward sound the legendary one and fades
 * the music out until it has played.
 */
using System.Collections;

namespace Marrowby.UI;

/// <summary>The sounds of flying reward icons.</summary>
public class DooberAudio : Component
{
    [Stored, AudioGroup] public string game = "Fly_Lumen";
    [Stored, AudioGroup] public string hard = "Fly_Prisms";
    [Stored, AudioGroup] public string soft = "Fly_Cogs";
    [Stored, AudioGroup] public string generator = "Fly_Card";
    [Stored, AudioGroup] public string character = "Fly_Card";
    [Stored, AudioGroup] public string battle = "Fly_Medals";
    [Stored, AudioGroup] public string weapon = "Fly_Card";

    /// <summary>Seconds until the icon arrives and is heard.</summary>
    [Stored] public float delay = 0.65f;

    /// <summary>
    /// TimeSkip shares the sound of Hard, and a type without a case of its own falls back to game.
    /// </summary>
    public void PlayDooberAudio(DooberType dooberType) => PlayAudio(dooberType switch
    {
        DooberType.Hard or DooberType.TimeSkip => hard,
        DooberType.Soft => soft,
        DooberType.Generator => generator,
        DooberType.Character => character,
        DooberType.Battle => battle,
        DooberType.Weapon => weapon,
        _ => game,
    });

    /// <summary>
    /// Each call starts its own routine, so sounds requested close together each wait out their own
    /// delay and do not replace one another.
    /// </summary>
    public void PlayAudio(string audioGroup) => StartRoutine(PlayDelayed(audioGroup));

    private IEnumerator PlayDelayed(string audioGroup)
    {
        yield return Wait.Seconds(delay);
        AudioManager.PlayOneShot(audioGroup);
    }
}

/// <summary>The sounds of a crate that opens and of what comes out of it; the reward view's animations call them.</summary>
public class RewardPanelAudio : Component
{
    /// <summary>The sound of a legend begins with a flash and a silence.</summary>
    private const float SecondsToFanfare = 0.7f;

    [Stored, AudioGroup] public string crateAppearSound = "Crate_Appear";
    [Stored, AudioGroup] public string crateShakeSound = "Crate_Shake";
    [Stored, AudioGroup] public string crateOpenSound = "Crate_Open";
    [Stored, AudioGroup] public string genericRewardSound = "Reward_Common";
    [Stored, AudioGroup] public string gameCurrencyRewardSound = "Reward_Lumen";
    [Stored, AudioGroup] public string hardCurrencyRewardSound = "Reward_Prisms";
    [Stored, AudioGroup] public string softCurrencyRewardSound = "Reward_Cogs";
    [Stored, AudioGroup] public string generatorRewardSound = "Reward_Rare";
    [Stored, AudioGroup] public string characterRewardSound = "Reward_Epic";
    [Stored, AudioGroup] public string battleRewardSound = "Reward_Medals";
    [Stored, AudioGroup] public string legendaryRewardSound = "Reward_Legendary";
    [Stored, AudioGroup] public string rewardAwaySound = "UI_PageTurn";

    private string currentRewardId = "";
    private RewardView? rewardView;
    /// <summary>
    /// True from HoldBreath until the next reward sound or until the component is disabled; while
    /// it is set, the legendary sound wins over whatever currentRewardId says.
    /// </summary>
    private bool _holdsBreath;

    public void PlayCrateAppearSound() => AudioManager.PlayOneShot(crateAppearSound);

    public void PlayCrateShakeSound() => AudioManager.PlayOneShot(crateShakeSound);

    public void PlayRewardAwaySound() => AudioManager.PlayOneShot(rewardAwaySound);

    public void PlayCrateOpenSound() => AudioManager.PlayOneShot(crateOpenSound);

    /// <summary>Plays the sound of the reward that is being shown.</summary>
    public void PlayRewardSound()
    {
        // The flag must be read before BreatheOut, which clears it.
        AudioManager.PlayOneShot(_holdsBreath ? legendaryRewardSound : GetSoundGroupFromDooberType(DooberTypeConverter.CurrencyIdToDooberType(currentRewardId)));
        BreatheOut();
    }

    /// <summary>The next reward is a legend: the music dies away until its fanfare has begun.</summary>
    public void HoldBreath()
    {
        _holdsBreath = true;
        AudioManager.BGM.TurnTo(0, 0.35f);
    }

    /// <summary>
    /// Weapon and TimeSkip have no case here and get the generic sound, unlike in DooberAudio. The
    /// legendary sound is never returned, as only HoldBreath selects it.
    /// </summary>
    public string GetSoundGroupFromDooberType(DooberType type) => type switch
    {
        DooberType.Game => gameCurrencyRewardSound,
        DooberType.Hard => hardCurrencyRewardSound,
        DooberType.Soft => softCurrencyRewardSound,
        DooberType.Generator => generatorRewardSound,
        DooberType.Character => characterRewardSound,
        DooberType.Battle => battleRewardSound,
        _ => genericRewardSound,
    };

    protected override void Created() => rewardView = Get<RewardView>();

    protected override void Enabled()
    {
        if (rewardView is null)
            return;
        // The event tells only of later changes, so the payout already showing is fetched first.
        SetCurrentReward(rewardView.CurrentPayout());
        rewardView.CurrencyIDChanged += SetCurrentReward;
    }

    protected override void Disabled()
    {
        // If the panel goes away between HoldBreath and the reward sound, this brings the music
        // back, which would otherwise stay at 0.
        BreatheOut();
        if (rewardView is not null)
            rewardView.CurrencyIDChanged -= SetCurrentReward;
    }

    /// <summary>
    /// Does nothing to the music unless a breath is held, so ordinary rewards leave it alone. After
    /// a legend the fade to 1 waits 0.7 seconds and takes 1.5, so full volume returns about 2.2
    /// seconds after the fanfare was started.
    /// </summary>
    private void BreatheOut()
    {
        if (_holdsBreath)
            AudioManager.BGM.TurnTo(1, 1.5f)?.Delayed(SecondsToFanfare);
        _holdsBreath = false;
    }

    private void SetCurrentReward(string currencyId) => currentRewardId = currencyId;
}
