namespace Plovent.Framework
{
    /// <summary>No cutscene data has the id that was asked for.</summary>
    public class PlotPointDataNotFoundException(string message) : Exception(message);
}

namespace Vessick.Common.Exceptions
{
    public class DuplicateIdException(string message) : Exception(message);

    public class MissingIdException(string message) : Exception(message);
}
