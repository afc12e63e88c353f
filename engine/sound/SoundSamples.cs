namespace Engine;

/// <summary>
/// The sound of one clip as 16-bit numbers, decoded on a thread of its own. A short clip is held whole, for any number of voices. A long
/// one is streamed for one voice, through a ring that stays ahead of it. Frames are counted on when a clip goes round, so its
/// beginning is ready before its end is heard.
/// </summary>
internal sealed class SoundSamples
{
    /// <summary>Three seconds. The ring is filled up when half of it was heard.</summary>
    private const int MostHeld = 1 << 17;

    /// <summary>The background noises have one channel and go round all day. Held whole, they weigh no more than the decoder of a single round.</summary>
    private const int MostHeldOfOneChannel = 6 * MostHeld;

    private const int DecodedAtOnce = 4096;
    private const long Endless = long.MaxValue;

    /// <summary>Of a voice that does not sound.</summary>
    public static readonly SoundSamples None = new([], 1, AudioMixer.SampleRate);

    private readonly ManualResetEventSlim _hasRoom = new(false, spinCount: 0);
    private readonly int _held;
    private VorbisFile? _file;
    private short[] _values = [];
    private long _ready;
    private long _heard;
    private volatile bool _isClosed;

    public SoundSamples(VorbisFile file)
    {
        (Channels, Rate, Frames) = (file.Channels, file.Rate, file.Frames);
        _held = Channels == 1 && Frames <= MostHeldOfOneChannel ? Frames : Math.Min(Frames, MostHeld);
        _file = file;
    }

    public SoundSamples(ReadOnlySpan<float> samples, int channels, int rate)
    {
        (Channels, Rate, Frames) = (channels, rate, samples.Length / channels);
        _held = Frames;
        _values = new short[Frames * channels];
        Take(samples[.._values.Length]);
        _ready = Endless;
    }

    public int Channels { get; }

    /// <summary>Frames a second; a frame is one number for each channel.</summary>
    public int Rate { get; }

    public int Frames { get; }

    public double Seconds => (double)Frames / Rate;

    public bool IsStreamed => _held < Frames;

    /// <summary>The frames before this one can be heard.</summary>
    public long Ready => Volatile.Read(ref _ready);

    /// <summary>Whether the decoder has work to do.</summary>
    public bool IsBehind => Ready < (IsStreamed ? Volatile.Read(ref _heard) + MostHeld / 2 : Endless);

    /// <summary>One number for each channel.</summary>
    public ReadOnlySpan<short> this[long frame] => _values.AsSpan((int)(frame % _held) * Channels, Channels);

    /// <summary>Begins to decode, once; without anyone to hear it, a clip is never decoded.</summary>
    public void Decode()
    {
        if (Interlocked.Exchange(ref _file, null) is { } file)
            BeginToDecode(file);
    }

    /// <summary>Apart, so that a clip that is decoded already costs no memory when it is heard again.</summary>
    private void BeginToDecode(VorbisFile file)
    {
        var host = GameHost.Current;
        Task.Factory.StartNew(() =>
        {
            try
            {
                Decode(file);
            }
            catch (Exception exception)
            {
                host.Post(() => Log.Exception(new InvalidDataException($"The sound \"{file.Name}\" cannot be decoded.", exception)));
                // Silence, instead of the last seconds again and again.
                Array.Clear(_values);
            }
            Volatile.Write(ref _ready, Endless);
        }, CancellationToken.None, IsStreamed ? TaskCreationOptions.LongRunning : TaskCreationOptions.None, TaskScheduler.Default);
    }

    /// <summary>The voice needs nothing before this frame any more.</summary>
    public void HeardUpTo(long frame)
    {
        if (!IsStreamed)
            return;
        Interlocked.Exchange(ref _heard, frame);
        if (IsBehind)
            _hasRoom.Set();
    }

    /// <summary>The voice is over.</summary>
    public void Close()
    {
        _isClosed = IsStreamed;
        _hasRoom.Set();
    }

    private void Decode(VorbisFile file)
    {
        _values = new short[_held * Channels];
        var buffer = new float[DecodedAtOnce * Channels];
        do
        {
            // Rounds that have passed unheard are left out.
            Volatile.Write(ref _ready, Math.Max(_ready, Volatile.Read(ref _heard) / Math.Max(Frames, 1) * Frames));
            using var reader = file.Open();
            for (var end = _ready + Frames; _ready < end && WaitForRoom();)
            {
                var wanted = buffer.AsSpan(0, (int)Math.Min(DecodedAtOnce, end - _ready) * Channels);
                // A file that ends too early is filled up with silence.
                wanted[reader.ReadSamples(wanted)..].Clear();
                Take(wanted);
            }
        }
        while (IsStreamed && !_isClosed);
    }

    /// <summary>False when no more is wanted.</summary>
    private bool WaitForRoom()
    {
        while (IsStreamed && !_isClosed && _ready + DecodedAtOnce > Volatile.Read(ref _heard) + _held)
        {
            _hasRoom.Wait();
            _hasRoom.Reset();
        }
        return !_isClosed;
    }

    private void Take(ReadOnlySpan<float> samples)
    {
        var at = (int)(_ready % Math.Max(_held, 1)) * Channels;
        foreach (var sample in samples)
        {
            _values[at] = (short)(Math.Clamp(sample, -1, 1) * short.MaxValue);
            if (++at == _values.Length)
                at = 0;
        }
        Volatile.Write(ref _ready, _ready + samples.Length / Channels);
    }
}
