using Plovent.Framework;

namespace Plovent.Framework
{
    // Named by the economy, owned by other subsystems: each line goes when its owner's file is there.
    public partial interface IAnalyticsContext;
}

namespace Plovent.Implementation
{
    public partial class AnalyticContext : IAnalyticsContext;
}
