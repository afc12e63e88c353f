using System.Globalization;
using Marrowby.UI;

namespace Headless;

/// <summary>Something that was heard: a sound or a track by its name, what became of the music, or the press that was the cause.</summary>
public readonly record struct HeardSound(double Seconds, string Name)
{
    public bool IsPress => Name.StartsWith(Ears.Press, StringComparison.Ordinal);

    public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"{Seconds,8:0.00}  {Name}");
}

/// <summary>Notes which sounds and which music a game plays, and when. No sound is made for it.</summary>
public sealed class Ears
{
    /// <summary>The music faded away or came to its end, and no other followed for a second.</summary>
    public const string Silence = "(no music)";

    /// <summary>The music broke off in the middle.</summary>
    public const string Cut = "(music cut off)";

    /// <summary>Stands before the name of a button that was pressed; its sounds have the same time.</summary>
    public const string Press = "> ";

    /// <summary>A night of play must not fill the memory.</summary>
    private const int Remembered = 4000;

    /// <summary>Music that loses more of its level in a second was not faded.</summary>
    private const float FastestFade = 6;

    private readonly Queue<HeardSound> _heard = [];
    private double _seconds;
    private double _silentSince = double.NaN;
    private float _musicLevel;
    private bool _musicLoops;
    private bool _musicLooped;

    /// <summary>What was heard since the last time.</summary>
    public List<HeardSound> Take()
    {
        List<HeardSound> heard = [.. _heard];
        _heard.Clear();
        return heard;
    }

    internal void ListenTo(GameHost host)
    {
        var sound = host.Part<SoundSystem>();
        (_musicLevel, _silentSince) = (0, double.NaN);
        sound.GroupStarted += (group, source) =>
        {
            if (source.Output == sound.Mixer.Music)
                _musicLoops = source.Loop;
            Note(NameOf(group));
        };
        BaseButton.onPushButtonClicked += button => Note(Press + button.Object.Name);
        host.During(FrameStage.LateUpdate, () => FollowMusic(sound.MusicLevel, host.UnscaledDelta));
    }

    private static string NameOf(AudioGroup group) =>
        AudioManager.Instance?.GetAllAudioGroupLists().SelectMany(static list => list.audioGroups).FirstOrDefault(named => named.Value == group).Key
        ?? group.Clips[0].Name;

    private void FollowMusic(float level, float seconds)
    {
        // A track that plays once may end in the very frame in which the next begins.
        if (_musicLooped && _musicLevel - level > FastestFade * MathF.Max(seconds, 1f / 30))
            Note(Cut);
        if (level > 0)
            _silentSince = double.NaN;
        else if (_musicLevel > 0)
            _silentSince = _seconds;
        if (_seconds - _silentSince > 1)
        {
            Note(Silence);
            _silentSince = double.NaN;
        }
        (_musicLevel, _musicLooped) = (level, _musicLoops);
        _seconds += seconds;
    }

    private void Note(string name)
    {
        if (_heard.Count == Remembered)
            _heard.Dequeue();
        _heard.Enqueue(new HeardSound(_seconds, name));
    }
}
