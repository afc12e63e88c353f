namespace Marrowby.UI;

/// <summary>What is heard when a panel opens and closes.</summary>
[Record]
public sealed class UIPanelAudio
{
    [Stored] public string panelName = "";
    [Stored, AudioGroup] public string openPanelAudio = "";
    [Stored, AudioGroup] public string closePanelAudio = "";
}

/// <summary>The sounds of all panels; those that are missing are silent, or bring their own.</summary>
[Record]
public class UIPanelAudioSO : DataAsset
{
    [Stored] public UIPanelAudio[] panelAudios = [];
}

/// <summary>Plays the sounds of panels that open and close.</summary>
public class UIPanelAudioManager : Component
{
    [Stored] public UIPanelAudioSO? _data;

    private readonly Dictionary<string, UIPanelAudio> _panelAudio = new(StringComparer.Ordinal);
    private readonly HashSet<IPanel> _open = [];

    protected override void Created()
    {
        foreach (var audio in _data?.panelAudios ?? [])
            _panelAudio[audio.panelName] = audio;
    }

    protected override void Enabled()
    {
        PanelManager.onPanelShown += PlayShowPanelAudio;
        PanelManager.onPanelHidden += PlayClosePanelAudio;
    }

    protected override void Disabled()
    {
        PanelManager.onPanelShown -= PlayShowPanelAudio;
        PanelManager.onPanelHidden -= PlayClosePanelAudio;
    }

    /// <summary>A panel that only slept beneath another does not blow its fanfare again.</summary>
    private void PlayShowPanelAudio(IPanel panelBeingShown)
    {
        // The manager outlives the scenes, and panels may go with theirs while they are open.
        _open.RemoveWhere(static panel => panel is Component component && !component.IsAlive());
        if (AudioOf(panelBeingShown) is { } audio && _open.Add(panelBeingShown))
            AudioManager.PlayOneShot(audio.openPanelAudio);
    }

    private void PlayClosePanelAudio(IPanel panelBeingClosed)
    {
        _open.Remove(panelBeingClosed);
        AudioManager.PlayOneShot(AudioOf(panelBeingClosed)?.closePanelAudio);
    }

    private UIPanelAudio? AudioOf(IPanel panel) => _panelAudio.GetValueOrDefault(panel.Name());
}
