using System.Numerics;

namespace Vessick.Presentation;

/// <summary>What is written around a fighter: its skills towards the enemy, its tags behind its back.</summary>
public class FighterCanvas : Component
{
    [Stored] public Canvas canvas = null!;
    [Stored] public GridLayout tagHolderGrid = null!;
    [Stored] public GridLayout skillHolderGrid = null!;
    [Stored] public SceneObject tagHolderLeftPos = null!;
    [Stored] public SceneObject tagHolderRightPos = null!;
    [Stored] public SceneObject skillHolderLeftPos = null!;
    [Stored] public SceneObject skillHolderRightPos = null!;

    public void Initialize(FighterCharacterController fighter, FighterGrid grid)
    {
        canvas.Camera = grid.BattleSceneCamera;
        var team = grid.GetBattleTeam(fighter);
        if (team is not (BattleTeam.Player or BattleTeam.Enemy))
            throw new ArgumentOutOfRangeException(nameof(fighter), team, null);
        var isPlayer = team == BattleTeam.Player;
        Hang(tagHolderGrid, isPlayer ? tagHolderLeftPos : tagHolderRightPos, isLeft: isPlayer);
        Hang(skillHolderGrid, isPlayer ? skillHolderRightPos : skillHolderLeftPos, isLeft: !isPlayer);
    }

    /// <summary>A row begins beside the fighter's feet and grows away from them.</summary>
    private static void Hang(GridLayout row, SceneObject place, bool isLeft)
    {
        row.Object.Parent = place;
        (row.StartsRight, row.StartsBelow, row.Alignment) = (isLeft, true, new Vector2(isLeft ? 1 : 0, 0));
    }
}
