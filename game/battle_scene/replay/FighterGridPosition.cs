using System.Numerics;

namespace Vessick.Presentation;

public enum FighterGridPositionState
{
    Unavailable = 0,

    /// <summary>The next fighter who is picked stands here.</summary>
    Available = 1,
    Occupied = 2,
}

/// <summary>One team's place on one lane. While the team is chosen a ring marks it, and a tap sends its fighter away.</summary>
public class FighterGridPosition : Component, IPointerClickHandler
{
    public const string IsPopulated = "isPopulated";
    public const string IsFriendly = "isFriendly";
    public const string IsEnemy = "isEnemy";

    [Stored] public SceneObject characterParent = null!;

    /// <summary>The ring.</summary>
    [Stored] public SceneObject scaler = null!;

    [Stored] public WorldSprite[] spriteRenderers = [];
    [Stored] public StateAnimator indicatorAnimator = null!;
    [Stored] public BattleTeam team = BattleTeam.Invalid;
    [Stored] public Color availableColor = Color.White;
    [Stored] public float scaleOutDuration;
    [Stored] public BeamInEffect? beamInEffect;

    private IFighterData? _fighterData;
    private Action<IFighterData>? _onPositionClicked;

    public SceneObject CharacterParent => characterParent;
    public FighterGridPositionState CurrentState { get; private set; }

    public void SetAvailable() => SetState(FighterGridPositionState.Available, null, null, null);

    public void SetUnavailable() => SetState(FighterGridPositionState.Unavailable, null, null, null);

    public void SetOccupied(IFighterData? fighterData, Action<IFighterData>? onPositionClicked, Color? color = null) =>
        SetState(FighterGridPositionState.Occupied, fighterData, onPositionClicked, color);

    public void OnBattleStart()
    {
        Cleanup();
        scaler.ScaleTo(0, scaleOutDuration);
    }

    public void Cleanup() => (_fighterData, _onPositionClicked) = (null, null);

    /// <summary>Answers after how many seconds the fighter is there.</summary>
    public float PlayBeamInEffect()
    {
        beamInEffect?.PlayEffect();
        return beamInEffect?.Duration ?? 0;
    }

    public string GetTriggerHash() => team switch
    {
        BattleTeam.Player => IsFriendly,
        BattleTeam.Enemy => IsEnemy,
        _ => throw new ArgumentOutOfRangeException(nameof(team), team, null),
    };

    public void OnPointerClick(PointerEvent pointer)
    {
        if (_fighterData is not null)
            _onPositionClicked?.Invoke(_fighterData);
    }

    protected override void Created()
    {
        indicatorAnimator.SetBool(IsPopulated, true);
        scaler.LocalScale = Vector2.One;
    }

    private void SetState(FighterGridPositionState state, IFighterData? fighterData, Action<IFighterData>? onPositionClicked, Color? color)
    {
        (CurrentState, _fighterData, _onPositionClicked) = (state, fighterData, onPositionClicked);
        foreach (var part in spriteRenderers)
            part.Color = color ?? availableColor;
        indicatorAnimator.SetBool(IsPopulated, state != FighterGridPositionState.Available);
        indicatorAnimator.SetTrigger(GetTriggerHash());
    }
}
