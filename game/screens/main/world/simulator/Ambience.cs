namespace Vessick.Presentation;

/// <summary>The quiet noise of a place in the tower, heard while its object is active, the camera near and no panel open.</summary>
public class Ambience : Component
{
    private const float FadeSeconds = 1;

    [Stored, AudioGroup] public string groupId = "";
    [Stored] public AudioSource source = null!;

    private bool _isHeard;

    public static void AddTo(SceneObject place, string groupId, float reach)
    {
        var ambience = place.Add<Ambience>();
        ambience.groupId = groupId;
        ambience.source = place.Add<AudioSource>();
        (ambience.source.SpatialBlend, ambience.source.MaxDistance) = (1, reach);
    }

    protected override void Disabled() => _isHeard = false;

    protected override void Update()
    {
        if (AudioManager.Instance is not { } audio || audio.CanPlaySpatial() == _isHeard)
            return;
        _isHeard = !_isHeard;
        if (!_isHeard)
            source.FadeOut(FadeSeconds);
        else if (audio.TryGetSFXGroup(groupId) is { } group)
            source.FadeIn(group, loop: true, FadeSeconds);
    }
}
