namespace Core.Data;

public static class RequestExtensions
{
    /// <summary>Appends an escaped query parameter to the address.</summary>
    public static Uri Query(this Uri uri, string key, string value)
    {
        var builder = new UriBuilder(uri);
        var parameter = $"{Uri.EscapeDataString(key)}={Uri.EscapeDataString(value)}";
        builder.Query = builder.Query.Length > 1 ? $"{builder.Query}&{parameter}" : parameter;
        return builder.Uri;
    }

    public static Uri Query(this Uri uri, IEnumerable<KeyValuePair<string, string>> parameters) =>
        parameters.Aggregate(uri, static (address, parameter) => address.Query(parameter.Key, parameter.Value));
}
