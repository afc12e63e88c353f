/*
 * Picks at most one of four signs in each LateUpdate and switches the others off. An active goal
 * card rules out every sign, then a visible door calls for tenantDue, and only after that does
 * FindSign judge the current content.
 */
namespace Vessick.Presentation;

/// <summary>Says what is left to do when the last goal is claimed: the Tenant's door, an event's prizes or ranks, or what there is beside the tower.</summary>
public class SignInPlaceOfGoals : IdleGameCanvasView
{
    [Stored] public SceneObject cards = null!;
    [Stored] public SceneObject door = null!;
    [Stored] public SceneObject tenantDue = null!;
    [Stored] public SceneObject allDone = null!;
    [Stored] public SceneObject prizesLeft = null!;
    [Stored] public SceneObject allPrizesWon = null!;

    protected override void OnInject(IResolver resolver) { }

    protected override void LateUpdate()
    {
        var due = HasCards() ? null : door.ActiveInHierarchy ? tenantDue : FindSign(_resolver?.CurrentContent());
        // When due is null, all four comparisons fail and no sign stays on.
        tenantDue.Active = due == tenantDue;
        allDone.Active = due == allDone;
        prizesLeft.Active = due == prizesLeft;
        allPrizesWon.Active = due == allPrizesWon;
    }

    private bool HasCards()
    {
        for (var i = 0; i < cards.Children.Count; i++)
            if (cards.Children[i].Active)
                return true;
        return false;
    }

    /// <summary>
    /// A stage without goal slots gets no sign, while slots that are all null, such as [null,
    /// null], count as claimed. Events are matched before IsStageXX is asked, so they never get
    /// allDone. Null content falls to the last arm.
    /// </summary>
    private SceneObject? FindSign(IContent? content) => content switch
    {
        { currentStage: not { activeGoals.Length: > 0 } } => null,
        { } tower when Array.Exists(tower.currentStage.activeGoals, static goal => goal is not null) => null,
        IEventContent visit => visit.CompletedAllMilestones() ? allPrizesWon : prizesLeft,
        { } home when home.IsStageXX() => allDone,
        _ => null,
    };
}
