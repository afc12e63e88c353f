namespace Plovent.Implementation;

/// <summary>
/// The listeners of one action type and target, by priority. The list of levels is replaced and never changed, so that a
/// running dispatch walks the levels it began with, each as it is when its turn comes.
/// </summary>
internal sealed class ListenerLevels
{
    public Level[] HighestFirst { get; private set; } = [];

    public bool IsEmpty => HighestFirst.Length == 0;

    public void Add(Delegate listener, int priority)
    {
        var index = 0;
        while (index < HighestFirst.Length && HighestFirst[index].Priority > priority)
            index++;
        if (index < HighestFirst.Length && HighestFirst[index].Priority == priority)
            HighestFirst[index].Listener = Delegate.Combine(HighestFirst[index].Listener, listener);
        else
            HighestFirst = [.. HighestFirst[..index], new Level(priority, listener), .. HighestFirst[index..]];
    }

    /// <summary>Takes the listener out of every level, from each the last time it was added.</summary>
    public void Remove(Delegate listener)
    {
        foreach (var level in HighestFirst)
        {
            level.Listener = Delegate.Remove(level.Listener, listener);
            if (level.Listener != null)
                continue;
            level.IsRemoved = true;
            HighestFirst = Array.FindAll(HighestFirst, static other => !other.IsRemoved);
        }
    }

    public void Clear()
    {
        foreach (var level in HighestFirst)
            level.IsRemoved = true;
        HighestFirst = [];
    }

    /// <summary>The level itself, or the one that has taken its place; none when nobody listens at its priority any more.</summary>
    public Level? Current(Level level) =>
        level.IsRemoved ? Find(level.Priority) : level;

    private Level? Find(int priority) => Array.Find(HighestFirst, level => level.Priority == priority);

    internal sealed class Level(int priority, Delegate? listener)
    {
        public readonly int Priority = priority;
        public Delegate? Listener = listener;
        public bool IsRemoved;
    }
}
