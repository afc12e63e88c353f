/*
 * Closing without a deletion leaves the collected data as it is; only the delete button reaches
 * the analytics client, and both buttons end by closing the panel.
 */
namespace Vessick.Presentation;

/// <summary>Offers to delete what analytics has collected.</summary>
public class AnalyticsDeletePanel : WiredPanel
{
    [Stored] public BaseButton deleteButton = null!;
    [Stored] public BaseButton cancelButton = null!;

    protected override void Initialise()
    {
        base.Initialise();
        Wires.Add(deleteButton, Delete);
        Wires.Add(cancelButton, ClosePanel);
    }

    private void Delete()
    {
        // With no analytics client the call is skipped, and the panel still closes.
        NetworkInitializer.AnalyticsClient?.StopAnalyticsCollection(true);
        ClosePanel();
    }
}
