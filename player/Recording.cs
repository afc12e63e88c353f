namespace Headless;

/// <summary>Stands in for the loudspeakers: takes the mix frame by frame, however fast the game is played, and writes it to a WAV file.</summary>
public sealed class Recording : IDisposable
{
    private const int HeaderBytes = 44;

    private readonly BinaryWriter _file;
    private double _owed;

    internal Recording(Stream file)
    {
        _file = new BinaryWriter(file);
        _file.Write(new byte[HeaderBytes]);
    }

    /// <summary>The loudest sample so far; above <see cref="AudioMixer.CleanLevel"/> the mixer had to bend it.</summary>
    public float Peak { get; private set; }

    public void Dispose()
    {
        var bytes = (int)_file.BaseStream.Position - HeaderBytes;
        _file.Seek(0, SeekOrigin.Begin);
        _file.Write("RIFF"u8);
        _file.Write(bytes + HeaderBytes - 8);
        _file.Write("WAVEfmt "u8);
        // Whole numbers in two channels; frames and bytes a second; four bytes a frame, sixteen bits a number.
        foreach (var number in new[] { 16, 1 | 2 << 16, AudioMixer.SampleRate, 4 * AudioMixer.SampleRate, 4 | 16 << 16 })
            _file.Write(number);
        _file.Write("data"u8);
        _file.Write(bytes);
        _file.Dispose();
    }

    internal void ListenTo(GameHost host)
    {
        var sound = host.Part<SoundSystem>();
        sound.Device = new Socket();
        host.During(FrameStage.LateUpdate, () => Take(sound, host.UnscaledDelta));
    }

    private void Take(SoundSystem sound, float seconds)
    {
        Span<float> stereo = stackalloc float[512];
        for (_owed += seconds * AudioMixer.SampleRate; _owed >= stereo.Length / 2; _owed -= stereo.Length / 2)
        {
            SpinWait.SpinUntil(() => !sound.IsDecoding);
            sound.Mixer.Mix(stereo);
            foreach (var sample in stereo)
            {
                Peak = MathF.Max(Peak, MathF.Abs(sample));
                _file.Write((short)(sample * short.MaxValue));
            }
        }
    }

    /// <summary>With a device the game decodes its sounds and leaves the mixing to others.</summary>
    private sealed class Socket : IAudioDevice
    {
        public bool IsLost => false;

        public bool Open(AudioMixer mixer) => true;

        public void Close() { }

        public void Dispose() { }
    }
}
