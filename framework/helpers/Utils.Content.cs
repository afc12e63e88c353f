namespace Marrowby.Common;

public static partial class Utils
{
    /// <summary>Reads what the id of a content tells.</summary>
    public static class Content
    {
        /// <summary>The other contents are live events.</summary>
        public static bool IsMainGameContentId(string contentId) => contentId.StartsWith("mg", StringComparison.Ordinal);

        /// <summary>The part before the last underscore; the whole id when it has none.</summary>
        public static string GetContentIdFromUniqueEventInstanceId(string uniqueContentInstanceId) =>
            uniqueContentInstanceId.LastIndexOf('_') is >= 0 and var end ? uniqueContentInstanceId[..end] : uniqueContentInstanceId;
    }
}
