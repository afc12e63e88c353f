namespace Engine;

/// <summary>One clip that sounds now. The game says how it shall sound; whoever asks the mixer for samples, on a thread of its own, makes it so.</summary>
internal sealed class Voice(AudioSource source, SoundSamples samples, MixerGroup output)
{
    private readonly double _step = (double)samples.Rate / AudioMixer.SampleRate;
    private volatile float _wantedLeft;
    private volatile float _wantedRight;
    private volatile bool _isStopping;
    private volatile bool _isOver;

    /// <summary>In frames, counted on through every round.</summary>
    private double _position;
    private long _endOfRound = samples.Frames;
    private double _wantedPosition = -1;
    private float _left = float.NaN;
    private float _right;

    public AudioSource Source => source;

    public SoundSamples Samples => samples;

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
        get => Volatile.Read(ref _position) % Math.Max(samples.Frames, 1) / samples.Rate;
        set => Volatile.Write(ref _wantedPosition, Math.Clamp(value * samples.Rate, 0, samples.Frames));
    }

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
        var left = isHeard ? _wantedLeft * output.Gain : 0;
        var right = isHeard ? _wantedRight * output.Gain : 0;
        if (float.IsNaN(_left))
            (_left, _right) = (left, right);
        if (samples.Frames == 0 || _left == 0 && _right == 0 && left == 0 && right == 0)
        {
            Skip(stereo.Length / 2);
            return;
        }
        var leftStep = (left - _left) * 2 / stereo.Length;
        var rightStep = (right - _right) * 2 / stereo.Length;
        var position = _position;
        // What is not decoded yet is waited for.
        var ready = samples.Ready;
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
        var wanted = _endOfRound - samples.Frames + Interlocked.Exchange(ref _wantedPosition, -1);
        if (wanted < _position)
            (wanted, _endOfRound) = (wanted + samples.Frames, _endOfRound + samples.Frames);
        MoveTo(After(wanted));
    }

    private void MoveTo(double position)
    {
        Volatile.Write(ref _position, position);
        samples.HeardUpTo((long)position);
    }

    /// <summary>Goes round at the end, or is over.</summary>
    private double After(double position)
    {
        if (position < _endOfRound)
            return position;
        if (Loops && samples.Frames > 0)
            _endOfRound = ((long)position / samples.Frames + 1) * samples.Frames;
        else
            _isOver = true;
        return position;
    }

    /// <summary>The sound between two frames, where a clip has another rate than the mixer.</summary>
    private (float Left, float Right) Read(double position)
    {
        var at = (long)position;
        var rest = (float)(position - at);
        var from = samples[at];
        var to = rest > 0 && (at + 1 < _endOfRound || Loops) ? samples[at + 1] : from;
        var left = Between(from[0], to[0], rest);
        return (left, from.Length == 1 ? left : Between(from[1], to[1], rest));
    }

    private static float Between(short from, short to, float share) => (from + (to - from) * share) * (1f / short.MaxValue);
}
