namespace Core.Data;

/// <summary>A request to a service.</summary>
public sealed record Call(string Method, Uri Uri, string Body)
{
    /// <summary>The unescaped path, such as "/manifest".</summary>
    public string Path => Uri.UnescapeDataString(Uri.AbsolutePath);
}
