namespace Engine;

/// <summary>What the animation stage moves once a frame.</summary>
internal interface IMoving
{
    void Step(GameHost host);
}

/// <summary>Steps animators, then clip players, then skeletons, once a frame after the tweens.</summary>
internal sealed class MotionStage
{
    private readonly MovingList _animators = new();
    private readonly MovingList _players = new();
    private readonly MovingList _skeletons = new();

    public MotionStage() => GameHost.Current.During(FrameStage.Animation, Step);

    public static MovingList Animators => GameHost.Current.Part<MotionStage>()._animators;

    public static MovingList Players => GameHost.Current.Part<MotionStage>()._players;

    public static MovingList Skeletons => GameHost.Current.Part<MotionStage>()._skeletons;

    private void Step()
    {
        var host = GameHost.Current;
        _animators.Step(host);
        _players.Step(host);
        _skeletons.Step(host);
    }
}

/// <summary>Steps each of its members, in the order in which they came; they may come and go meanwhile.</summary>
internal sealed class MovingList
{
    private readonly List<IMoving?> _members = [];
    private bool _hasGaps;

    public void Add(IMoving member) => _members.Add(member);

    public void Remove(IMoving member)
    {
        var at = _members.IndexOf(member);
        if (at < 0)
            return;
        _members[at] = null;
        _hasGaps = true;
    }

    public void Step(GameHost host)
    {
        // What wakes meanwhile is shown before this frame ends, so it takes its first step now.
        for (var i = 0; i < _members.Count; i++)
        {
            try
            {
                _members[i]?.Step(host);
            }
            catch (Exception exception)
            {
                Log.Exception(exception);
            }
        }
        if (!_hasGaps)
            return;
        _members.RemoveAll(static member => member is null);
        _hasGaps = false;
    }
}
