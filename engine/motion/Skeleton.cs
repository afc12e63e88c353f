using System.Numerics;

namespace Engine;

/// <summary>A figure of bones and parts that wears a skin and plays named animations.</summary>
public class Skeleton : WorldVisual, IMoving
{
    [Stored] private SkeletonData? _data;
    [Stored] private string? _skin;
    [Stored] private bool _flip;

    /// <summary>What it plays, looping, whenever it is enabled without anything else to play.</summary>
    [Stored] public string? StartAnimation = "idle";

    /// <summary>Whether it moves by itself; else <see cref="Advance"/> moves it.</summary>
    [Stored] public bool IsSelfMoving = true;

    private readonly List<SkeletonTrack> _tracks = [];
    private SkeletonPose? _pose;
    private Rect? _reach;
    private Dictionary<Sprite, Sprite>? _swapped;

    public SkeletonData? Data
    {
        get => _data;
        set
        {
            if (_data == value)
                return;
            _data = value;
            _pose = null;
            _reach = null;
            ClearAll();
            if (IsActiveAndEnabled)
                PlayStart();
        }
    }

    /// <summary>The name of the skin worn; an unknown name changes nothing.</summary>
    public string? Skin
    {
        get => _skin ?? _data?.Name;
        set
        {
            if (_skin == value || string.IsNullOrEmpty(value) || _data?.HasSkin(value) == false)
                return;
            _skin = value;
            _reach = null;
            if (_pose is not null)
                _pose.Skin = _data!.Skin(value);
        }
    }

    /// <summary>Figures look to the right; a flipped one looks to the left.</summary>
    public bool Flip
    {
        get => _flip;
        set
        {
            if (_flip == value)
                return;
            _flip = value;
            _pose?.Spoil();
        }
    }

    public float Speed { get; set; } = 1;

    public bool IsUnscaled { get; set; }

    /// <summary>Around the figure as it stands now.</summary>
    public override Rect LocalBounds => Pose?.Bounds ?? default;

    /// <summary>Told with the name of every event of every animation.</summary>
    public event Action<string>? EventPassed;

    private SkeletonPose? Pose
    {
        get
        {
            if (_data is null)
                return null;
            _pose ??= new SkeletonPose(_data.Rig, _data.Skin(_skin));
            if (!_pose.IsPlaced)
                _pose.Place(_tracks, PixelSize, _flip);
            return _pose;
        }
    }

    /// <summary>Plays an animation at once, blending over 0.1 s (but a hit is a cut); none, with a warning, when the rig lacks it.</summary>
    public TrackEntry? Set(string animation, bool loop, int track = 0) => Start(Make(animation, loop, 0, track), track);

    /// <summary>Plays an animation after the last one of the track: at its end, or a delay after its start.</summary>
    public TrackEntry? Queue(string animation, bool loop, float delay = 0, int track = 0)
    {
        var entry = Make(animation, loop, delay, track);
        if (Track(track).Last is null)
            return Start(entry, track);
        if (entry is not null)
            Track(track).Queue(entry);
        return entry;
    }

    /// <summary>What the track plays now.</summary>
    public TrackEntry? Current(int track = 0) => track < _tracks.Count ? _tracks[track].Current : null;

    /// <summary>Stops a track; the figure keeps its pose until something else moves it.</summary>
    public void Clear(int track = 0)
    {
        if (Current(track) is null)
            return;
        _ = Pose;
        _tracks[track].Set(null);
    }

    public void ClearAll()
    {
        for (var i = 0; i < _tracks.Count; i++)
            Clear(i);
    }

    /// <summary>Back to the resting stance.</summary>
    public void ResetPose()
    {
        Pose?.Reset();
    }

    /// <summary>Moves it by hand; 0 shows the current time at once.</summary>
    public void Advance(float seconds)
    {
        for (var i = 0; i < _tracks.Count; i++)
        {
            var before = _tracks[i].Current;
            if (_tracks[i].Advance(seconds, EventPassed) && _tracks[i].Current is { } next && next != before)
                _pose?.Blend(next);
        }
        _pose?.Advance(seconds);
    }

    /// <summary>Puts a part into a slot, whatever the animations say; none lets them decide again.</summary>
    public void SetPart(string slot, string? part)
    {
        Pose?.Fix(slot, part);
    }

    /// <summary>The pictures of the skin worn, each once.</summary>
    public IEnumerable<Sprite> Pictures => _data?.Skin(_skin).Pictures ?? [];

    /// <summary>This figure alone shows another picture, of the same size in the design, in place of one of its own.</summary>
    public void Swap(Sprite picture, Sprite other) => (_swapped ??= [])[picture] = other;

    /// <summary>Around the parts in some slots as they stand now, in the object's own coordinates; none when all of them are empty.</summary>
    public Rect? BoundsOf(params ReadOnlySpan<string> slots) => Pose?.BoundsOf(slots);

    public Bone? Bone(string name) => Pose?.Bone(name);

    /// <summary>Where a bone stands in the world; the object's own place when the rig lacks it.</summary>
    public Vector2 BonePosition(string name) => Object.LocalToWorld(Bone(name)?.Position ?? Vector2.Zero);

    protected internal override void Enabled()
    {
        MotionStage.Skeletons.Add(this);
        if (Current() is null)
            PlayStart();
    }

    protected internal override void Disabled() => MotionStage.Skeletons.Remove(this);

    protected internal override void Draw(Brush brush)
    {
        // A figure far out of sight is not even posed: no move takes it further than its own size.
        if (_reach is { } reach && !brush.Sees(reach))
            return;
        brush.BeginFade(Alpha);
        Pose?.Draw(brush, Color.WithAlpha(1), _swapped);
        brush.EndFade();
        if (_reach is null && LocalBounds is var bounds)
            _reach = new Rect(bounds.X - bounds.Width, bounds.Y - bounds.Height, bounds.Width * 3, bounds.Height * 3);
    }

    void IMoving.Step(GameHost host)
    {
        var seconds = (IsUnscaled ? host.UnscaledDelta : host.Delta) * Speed;
        if (IsSelfMoving && seconds != 0)
            Advance(seconds);
    }

    private void PlayStart()
    {
        if (StartAnimation is { } start && _data?.HasAnimation(start) == true)
            Set(start, loop: true);
    }

    private TrackEntry? Start(TrackEntry? entry, int track)
    {
        if (entry is null)
            return null;
        // The first animation of all begins in its own pose.
        if (track < _tracks.Count)
            Pose?.Blend(entry);
        Track(track).Set(entry);
        return entry;
    }

    private TrackEntry? Make(string animation, bool loop, float delay, int track)
    {
        if (_data?.Rig.Find(animation) is { } found)
            return (track < _tracks.Count ? _tracks[track].SpareEntry() : new TrackEntry()).Begin(found, loop, delay);
        Log.Warning($"{Object.Name} has no animation \"{animation}\".");
        return null;
    }

    private SkeletonTrack Track(int index)
    {
        while (_tracks.Count <= index)
            _tracks.Add(new SkeletonTrack());
        return _tracks[index];
    }
}
