using System.Globalization;
using System.Security.Cryptography;

namespace Services;

/// <summary>Keeps passwords in a form from which nobody gets them back.</summary>
internal static class Passwords
{
    private const int Rounds = 600_000;
    private const int Length = 32;

    /// <summary>What is compared when there is no such login, so that an unknown one takes as long to refuse as a wrong password.</summary>
    private static readonly string s_nobody = $"{Rounds}:{Convert.ToBase64String(new byte[16])}:{Convert.ToBase64String(new byte[Length])}";

    public static string Protect(string password)
    {
        var salt = RandomNumberGenerator.GetBytes(16);
        return $"{Rounds}:{Convert.ToBase64String(salt)}:{Convert.ToBase64String(Derive(password, salt, Rounds))}";
    }

    public static bool Fits(string password, string? stored)
    {
        var parts = (stored ?? s_nobody).Split(':');
        var derived = Derive(password, Convert.FromBase64String(parts[1]), int.Parse(parts[0], CultureInfo.InvariantCulture));
        return CryptographicOperations.FixedTimeEquals(derived, Convert.FromBase64String(parts[2])) && stored is not null;
    }

    private static byte[] Derive(string password, byte[] salt, int rounds) =>
        Rfc2898DeriveBytes.Pbkdf2(password, salt, rounds, HashAlgorithmName.SHA256, Length);
}
