/*
 * Treats an activity as scheduled while it is open or still ahead, so Error and NoActivity both
 * count as nothing scheduled.
 */
namespace Plovent.Framework;

public static class LimitedTimeActivityUtils
{
    public static bool IsActivityScheduled(LimitedTimeActivityScheduledState state) =>
        state is LimitedTimeActivityScheduledState.Active or LimitedTimeActivityScheduledState.Future;
}
