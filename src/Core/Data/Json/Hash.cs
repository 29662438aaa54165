using System.Security.Cryptography;
using System.Text;

namespace Core.Data;

public static class Hash
{
    /// <summary>Returns the MD5 of the text as 32 lower-case hexadecimal digits. Not suitable for security.</summary>
    public static string Compute(string text) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(text)));
}
