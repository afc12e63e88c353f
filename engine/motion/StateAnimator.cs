namespace Engine;

/// <summary>
/// Plays one state of a small table at a time. Parameters drive the transitions, which are taken in the animation stage of the same frame.
/// </summary>
public class StateAnimator : Component
{
    /// <summary>The name of the state that plays now.</summary>
    public string StateName { get; protected set; } = "";

    public float Speed { get; set; } = 1;

    public virtual bool Has(string parameter) => false;

    public virtual bool GetBool(string parameter) => false;

    public virtual void SetBool(string parameter, bool value) { }

    public virtual void SetTrigger(string parameter) { }

    public virtual void ResetTrigger(string parameter) { }

    /// <summary>Whether a trigger is set and no transition has used it yet.</summary>
    public virtual bool IsPending(string trigger) => false;
}
