using System.Security.Cryptography;
using System.Text;

namespace Services;

/// <summary>How the fields of an event are signed: what the game and the collector must agree on.</summary>
public static class FormSignature
{
    public const string Key = "signature";

    public static string Sign(string text, string secret) =>
        Convert.ToBase64String(CryptographicOperations.HmacData(HashAlgorithmName.SHA1, Encoding.ASCII.GetBytes(secret), Encoding.ASCII.GetBytes(text + secret)));

    /// <summary>The text that is signed: the pairs, sorted by their keys.</summary>
    public static string TextOf(IEnumerable<KeyValuePair<string, string>> fields, Func<string, string> escape) =>
        string.Join('&', fields.OrderBy(static field => field.Key, StringComparer.Ordinal).Select(field => $"{field.Key}={escape(field.Value ?? "")}"));

    /// <summary>Letters, digits, "-", "." and "_" stay, a space is "+", every other byte "%XX".</summary>
    public static string Escape(string value) =>
        Uri.EscapeDataString(value).Replace("%20", "+", StringComparison.Ordinal).Replace("~", "%7E", StringComparison.Ordinal);

    public static bool IsValid(IReadOnlyDictionary<string, string> fields, string secret) =>
        fields.TryGetValue(Key, out var signature) && signature == Sign(TextOf(fields.Where(static field => field.Key != Key), Escape), secret);
}
