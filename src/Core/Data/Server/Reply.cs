using System.Text;

namespace Core.Data;

/// <summary>A service's response.</summary>
public sealed record Reply(int Code, byte[] Body)
{
    public static Reply NotFound => Text("Not Found", 404);

    public static Reply Text(string text, int code = 200) => new(code, Encoding.UTF8.GetBytes(text));
}
