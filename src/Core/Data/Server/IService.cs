using System.Text;

namespace Core.Data;

/// <summary>A server that runs inside the game, at the address <c>builtin://</c> followed by its name.</summary>
public interface IService
{
    string Name { get; }

    /// <summary>Handles a request on the main loop. It must know the player only from the request.</summary>
    Reply Answer(Call call);
}

/// <summary>A request to a service.</summary>
public sealed record Call(string Method, Uri Uri, string Body)
{
    /// <summary>The unescaped path, such as "/manifest".</summary>
    public string Path => Uri.UnescapeDataString(Uri.AbsolutePath);
}

/// <summary>A service's response.</summary>
public sealed record Reply(int Code, byte[] Body)
{
    public static Reply NotFound => Text("Not Found", 404);

    public static Reply Text(string text, int code = 200) => new(code, Encoding.UTF8.GetBytes(text));
}
