namespace Engine;

/// <summary>One clip that sounds now. The game says how it shall sound; whoever asks the mixer for samples, on a thread of its own, makes it so.</summary>
internal sealed class Voice
{
    private AudioSource? _source;
    private SoundSamples _samples = SoundSamples.None;
    private MixerGroup? _output;
    private double _step;
    private volatile float _wantedLeft;
    private volatile float _wantedRight;
    private volatile bool _isStopping;
    private volatile bool _isOver;

    /// <summary>In frames, counted on through every round.</summary>
    private double _position;
    private long _endOfRound;
    private double _wantedPosition;
    private float _left;
    private float _right;

    public AudioSource Source => _source!;

    public SoundSamples Samples => _samples;

    /// <summary>Whether its source asks it things after it was heard: then it sounds only once.</summary>
    public bool IsKept { get; set; }

    /// <summary>What its source's volume is multiplied by: a one-shot's own volume, or a fade.</summary>
    public float Scale { get; set; } = 1;

    public volatile bool Loops;

    public volatile bool IsPaused;

    /// <summary>The named sound that it is a one-shot of, if any.</summary>
    public volatile AudioGroup? Group;

    /// <summary>Whether it has been heard to its end, or stopped.</summary>
    public bool IsOver => _isOver;

    public bool IsStopping => _isStopping;

    /// <summary>Seconds into the clip.</summary>
    public double Time
    {
        get => Volatile.Read(ref _position) % Math.Max(_samples.Frames, 1) / _samples.Rate;
        set => Volatile.Write(ref _wantedPosition, Math.Clamp(value * _samples.Rate, 0, _samples.Frames));
    }

    /// <summary>Begins a sound, with nothing left of the one before.</summary>
    public void Begin(AudioSource source, SoundSamples samples, MixerGroup output, float scale, bool loops)
    {
        (_source, _samples, _output, Scale, Loops) = (source, samples, output, scale, loops);
        _step = (double)samples.Rate / AudioMixer.SampleRate;
        (_position, _endOfRound, _wantedPosition) = (0, samples.Frames, -1);
        (_left, _right) = (float.NaN, 0);
        _wantedLeft = _wantedRight = 0;
        _isStopping = _isOver = IsPaused = false;
    }

    /// <summary>Holds on to nothing any more.</summary>
    public void Forget() => (_source, _samples, _output, Group) = (null, SoundSamples.None, null, null);

    public void SetVolume(float left, float right)
    {
        _wantedLeft = left;
        _wantedRight = right;
    }

    /// <summary>Fades out within the next buffer, so that nothing clicks.</summary>
    public void Stop() => _isStopping = true;

    /// <summary>Goes on without being heard.</summary>
    public void Skip(double frames)
    {
        Jump();
        if (_isStopping)
            _isOver = true;
        if (!IsPaused && !_isOver)
            MoveTo(After(_position + frames * _step));
    }

    /// <summary>Adds the voice to a buffer of left and right samples. Volumes glide from one buffer to the next.</summary>
    public void Mix(Span<float> stereo)
    {
        Jump();
        var isHeard = !IsPaused && !_isStopping;
        var left = isHeard ? _wantedLeft * _output!.Gain : 0;
        var right = isHeard ? _wantedRight * _output!.Gain : 0;
        if (float.IsNaN(_left))
            (_left, _right) = (left, right);
        if (_samples.Frames == 0 || _left == 0 && _right == 0 && left == 0 && right == 0)
        {
            Skip(stereo.Length / 2);
            return;
        }
        var leftStep = (left - _left) * 2 / stereo.Length;
        var rightStep = (right - _right) * 2 / stereo.Length;
        var position = _position;
        // What is not decoded yet is waited for.
        var ready = _samples.Ready;
        for (var i = 0; i < stereo.Length && !_isOver && position + 1 < ready; i += 2)
        {
            var (l, r) = Read(position);
            _left += leftStep;
            _right += rightStep;
            stereo[i] += l * _left;
            stereo[i + 1] += r * _right;
            position = After(position + _step);
        }
        MoveTo(position);
        (_left, _right) = (left, right);
        if (_isStopping)
            _isOver = true;
    }

    /// <summary>Samples come in one direction only: an earlier place is found in the next round.</summary>
    private void Jump()
    {
        if (Volatile.Read(ref _wantedPosition) < 0)
            return;
        var wanted = _endOfRound - _samples.Frames + Interlocked.Exchange(ref _wantedPosition, -1);
        if (wanted < _position)
            (wanted, _endOfRound) = (wanted + _samples.Frames, _endOfRound + _samples.Frames);
        MoveTo(After(wanted));
    }

    private void MoveTo(double position)
    {
        Volatile.Write(ref _position, position);
        _samples.HeardUpTo((long)position);
    }

    /// <summary>Goes round at the end, or is over.</summary>
    private double After(double position)
    {
        if (position < _endOfRound)
            return position;
        if (Loops && _samples.Frames > 0)
            _endOfRound = ((long)position / _samples.Frames + 1) * _samples.Frames;
        else
            _isOver = true;
        return position;
    }

    /// <summary>The sound between two frames, where a clip has another rate than the mixer.</summary>
    private (float Left, float Right) Read(double position)
    {
        var at = (long)position;
        var rest = (float)(position - at);
        var from = _samples[at];
        var to = rest > 0 && (at + 1 < _endOfRound || Loops) ? _samples[at + 1] : from;
        var left = Between(from[0], to[0], rest);
        return (left, from.Length == 1 ? left : Between(from[1], to[1], rest));
    }

    private static float Between(short from, short to, float share) => (from + (to - from) * share) * (1f / short.MaxValue);
}
