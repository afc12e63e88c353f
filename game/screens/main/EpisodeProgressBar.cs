using System.Numerics;

namespace Vessick.Presentation;

/// <summary>The goals that an episode asks for, side by side, with the battles among them.</summary>
public class EpisodeProgressBar
{
    [Stored] public GoalMarker? goalMarker;
    [Stored] public GoalMarker? miniBattleGoalMarker;
    [Stored] public GoalMarker? bossBattleGoalMarker;
    [Stored] public Bar? bar;

    private readonly List<GoalMarker> _goalMarkers = [];
    private SceneObject? _transform;
    private IBattleTriggerService? _battleTriggerService;
    private bool _setup;

    /// <summary>The first marker stands at the left end of its container, the last at the right end.</summary>
    public void Initialise(SceneObject? container, IBattleTriggerService? battleTriggerService) =>
        (_transform, _battleTriggerService, _setup) = (container, battleTriggerService, false);

    public void SetupGoals(int completedGoals, int requiredStageGoals)
    {
        _setup = true;
        UpdateGoals(completedGoals, requiredStageGoals);
    }

    /// <summary>Makes the markers anew.</summary>
    public void UpdateGoals(int completedGoals, int requiredStageGoals)
    {
        if (!_setup || _transform is null)
            return;
        DestroyMarkers();
        var battles = _battleTriggerService?.GetTriggers<GoalBattleTrigger>() ?? [];
        for (var goal = 1; goal <= requiredStageGoals; goal++)
        {
            var template = goal == requiredStageGoals ? bossBattleGoalMarker
                : battles.HasMiniGoalTriggerForGoalNumber(goal, out _) ? miniBattleGoalMarker
                : goalMarker;
            if (template is null)
                continue;
            var marker = Template.Instantiate(template, _transform);
            marker.Object.Active = true;
            marker.Object.Get<Box>()!.AnchorMin = marker.Object.Get<Box>()!.AnchorMax = new Vector2(PlaceOf(goal, requiredStageGoals), 0.5f);
            marker.Show(goal <= completedGoals);
            _goalMarkers.Add(marker);
        }
        bar?.Show(FilledBy(completedGoals), atOnce: true);
    }

    /// <summary>Lights the marker of the goal that was claimed last.</summary>
    public void ActivateGoalMarker(int completedGoals)
    {
        if (completedGoals <= 0 || _goalMarkers.Count == 0)
        {
            Log.Warning($"Completed goals was {completedGoals} when {nameof(ActivateGoalMarker)} was called.");
            return;
        }
        _goalMarkers[Math.Min(completedGoals, _goalMarkers.Count) - 1].Activate();
        bar?.Show(FilledBy(completedGoals));
    }

    public void Deinitialise()
    {
        DestroyMarkers();
        _setup = false;
    }

    private void DestroyMarkers()
    {
        foreach (var marker in _goalMarkers)
            if (marker.IsAlive())
                marker.Object.Destroy();
        _goalMarkers.Clear();
    }

    private static float PlaceOf(int goal, int goals) => goals > 1 ? (goal - 1f) / (goals - 1) : 1;

    /// <summary>The light reaches a little beyond the last marker that is lit.</summary>
    private float FilledBy(int completedGoals)
    {
        if (completedGoals <= 0 || _goalMarkers.Count == 0)
            return 0;
        const float Overhang = 0.026f;
        return Overhang * 2 + PlaceOf(Math.Min(completedGoals, _goalMarkers.Count), _goalMarkers.Count) * (1 - Overhang * 2);
    }
}

/// <summary>Stands for one goal of an episode; what it shows when it is lit says that the goal is claimed.</summary>
public class GoalMarker : RegisteredHolmBehaviour
{
    [Stored] public SceneObject? markerObject;

    /// <summary>Lights up under the player's eyes.</summary>
    public void Activate()
    {
        if (markerObject is null or { Active: true })
            return;
        markerObject.Active = true;
        Tweens.Kill(markerObject);
        markerObject.LocalScale = new Vector2(0.3f);
        markerObject.ScaleTo(1, 0.3f).Eased(Ease.OutBack).Unscaled();
    }

    public void Deactivate() => Show(false);

    public void Show(bool isLit)
    {
        if (markerObject is not null)
            markerObject.Active = isLit;
    }
}
