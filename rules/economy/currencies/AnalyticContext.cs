namespace Plovent.Framework
{
    /// <summary>Marks what travels with a change to tell analytics where it came from.</summary>
    public interface IAnalyticsContext;
}

namespace Plovent.Implementation
{
    /// <summary>An open bag of named values about a change.</summary>
    public class AnalyticContext : IAnalyticsContext
    {
        public Dictionary<string, object?> data { get; set; } = new(StringComparer.Ordinal);

        public string? Source { get => GetValue<string>("source"); set => SetValue("source", value); }
        public string? SubSource { get => GetValue<string>("subSource"); set => SetValue("subSource", value); }
        public string? ItemType { get => GetValue<string>("itemType"); set => SetValue("itemType", value); }
        public string? ItemName { get => GetValue<string>("itemName"); set => SetValue("itemName", value); }
        public double ItemAmount { get => GetValue<double>("itemAmount"); set => SetValue("itemAmount", value); }

        /// <summary>The value, or the default when there is none of exactly this type.</summary>
        public T? GetValue<T>(string key) => data.TryGetValue(key, out var value) && value is T found ? found : default;

        public void SetValue<T>(string key, T value) => data[key] = value;
    }
}
