using System.Diagnostics.CodeAnalysis;
using System.Text;

namespace Core.Data;

/// <summary>
/// Encodes link payloads as Base64 with a short embedded tag derived from the plain text, so that damaged or edited
/// links are rejected. Changing the constants invalidates all published links.
/// </summary>
public static class SaltedBase64
{
    const int SALT_START_INDEX = 4;
    const int SALT_LENGTH = 5;
    const int SALT_HASH_LENGTH = 5;

    /// <summary>Encodes a text of at least nine characters.</summary>
    [return: NotNullIfNotNull(nameof(plain))]
    public static string? Encode(string? plain) =>
        plain == null
            ? null
            : Convert.ToBase64String(Encoding.UTF8.GetBytes(plain)).Insert(SALT_START_INDEX, Tag(plain));

    /// <summary>Decodes a payload, or returns null if it is invalid.</summary>
    public static string? Decode(string? encoded) => TryParse(encoded, out var decoded) ? decoded : null;

    /// <summary>Decodes a payload. <paramref name="decoded"/> is set even if the tag does not match.</summary>
    public static bool TryParse(string? encoded, out string? decoded)
    {
        decoded = null;
        if (encoded == null || encoded.Length < SALT_START_INDEX + SALT_HASH_LENGTH)
            return false;
        var tag = encoded.Substring(SALT_START_INDEX, SALT_HASH_LENGTH);
        var bytes = new byte[encoded.Length];
        if (!Convert.TryFromBase64String(encoded.Remove(SALT_START_INDEX, SALT_HASH_LENGTH), bytes, out var count))
            return false;
        decoded = Encoding.UTF8.GetString(bytes, 0, count);
        return decoded.Length >= SALT_START_INDEX + SALT_LENGTH && Tag(decoded) == tag;
    }

    public static string GetSalt(string plain) => plain.Substring(SALT_START_INDEX, SALT_LENGTH);

    static string Tag(string plain) => Hash.Compute(GetSalt(plain))[..SALT_HASH_LENGTH];
}
