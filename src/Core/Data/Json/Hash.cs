using System.Security.Cryptography;
using System.Text;

namespace Core.Data;

public static class Hash
{
    /// <summary>The MD5 of the text as 32 lower-case hexadecimal digits. A fingerprint, no secret.</summary>
    public static string Compute(string text) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(text)));
}
