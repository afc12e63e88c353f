/*
 * Connects a room's simulator events to its sounds. Configure subscribes the four handlers to the
 * responses and Cleanup removes them. Three handlers play their sound directly through
 * AudioManager, while the automated collection plays through the audio source that
 * SetupAudioSource prepares. The sound names come from GeneratorAudioData.
 */
namespace Vessick.Presentation;

/// <summary>The sounds of one room.</summary>
[Record]
public class GeneratorAudioData : DataAsset
{
    [Stored, AudioGroup] public string purchaseAudio = "Room_Buy";
    [Stored, AudioGroup] public string collectAudio = "Room_Collect";
    [Stored, AudioGroup] public string collectAutomatedAudio = "Room_CollectAutomated";
    [Stored, AudioGroup] public string automateAudio = "Room_Automate";

    public string PurchaseAudio => purchaseAudio;
    public string CollectAudio => collectAudio;
    public string CollectAutomatedAudio => collectAutomatedAudio;
    public string AutomateAudio => automateAudio;
}

/// <summary>
/// Plays a room's sounds. What the player does is always heard; what the room does by itself is heard from its place, and not below a panel.
/// </summary>
public class GeneratorAudio : Component, IGeneratorAudio, ISimulatorListener,
    ISimulatorCollectState, ISimulatorCollectAutomatedState, ISimulatorAutomateState, ISimulatorPurchaseState
{
    /// <summary>
    /// Starts with the default group names, so a room without settings of its own still has names
    /// to play.
    /// </summary>
    [Stored] public GeneratorAudioData audioData = new();

    /// <summary>
    /// Null until SetupAudioSource has run, and afterwards too if the search found nothing.
    /// </summary>
    private GeneratorAudioComponent? generatorAudioComponent;

    public GeneratorAudioComponent? GeneratorAudioComponent => generatorAudioComponent;

    public virtual void SetupAudioSource()
    {
        // The search covers this object and those above it. A failure is logged once here, and
        // automated collections then stay silent.
        generatorAudioComponent = Object.FindAbove<GeneratorAudioComponent>();
        if (generatorAudioComponent is null)
            Log.Error($"{Object.Name} has no {nameof(GeneratorAudioComponent)} on or above it.");
        generatorAudioComponent?.CreateAudioSource();
    }

    public virtual void Configure(ISimulatorResponses responses)
    {
        // Needs exactly one Cleanup with the same responses object; configuring twice would play
        // each sound twice.
        responses.onCollect += OnCollect;
        responses.onCollectAutomated += OnCollectAutomated;
        responses.onAutomate += OnAutomate;
        responses.onPurchase += OnPurchase;
    }

    public virtual void Cleanup(ISimulatorResponses responses)
    {
        responses.onCollect -= OnCollect;
        responses.onCollectAutomated -= OnCollectAutomated;
        responses.onAutomate -= OnAutomate;
        responses.onPurchase -= OnPurchase;
    }

    public virtual void OnCollect() => AudioManager.PlayOneShot(audioData.CollectAudio);

    public virtual void OnCollectAutomated()
    {
        // The source is looked up at each event, so SetupAudioSource may run before or after
        // Configure. Without a source the sound is dropped, not played unplaced.
        if (generatorAudioComponent?.GeneratorAudioSource is { } source)
            AudioManager.PlayOneShotSpacial(audioData.CollectAutomatedAudio, source);
    }

    public virtual void OnAutomate() => AudioManager.PlayOneShot(audioData.AutomateAudio);

    public virtual void OnPurchase() => AudioManager.PlayOneShot(audioData.PurchaseAudio);
}
