using System.Reflection;

namespace Core.Common;

/// <summary>Values embedded by the build. They are defined in this project's file.</summary>
public static class BuildConstants
{
    static readonly Dictionary<string, string> Metadata = typeof(BuildConstants)
        .Assembly.GetCustomAttributes<AssemblyMetadataAttribute>()
        .ToDictionary(a => a.Key, a => a.Value ?? "");

    public static string Title => Of(nameof(Title));
    public static string ApplicationCode => Of(nameof(ApplicationCode));
    public static string ApplicationID => Of(nameof(ApplicationID));
    public static string ApplicationIDDev => Of(nameof(ApplicationIDDev));
    public static string ApplicationVersion { get; } = typeof(BuildConstants).Assembly.GetName().Version!.ToString(3);
    public static int BundleVersionCode { get; } = int.Parse(Of(nameof(BundleVersionCode)));
    public static IReadOnlyList<string> AddAssociatedDomains { get; } =
        Of(nameof(AddAssociatedDomains)).Split(' ', StringSplitOptions.RemoveEmptyEntries);
    public static string StaticUrl => Of(nameof(StaticUrl));
    public static string StaticUrlDev => Of(nameof(StaticUrlDev));
    public static string BuildFile => Of(nameof(BuildFile));
    public static string BuildTime => Of(nameof(BuildTime));

    /// <summary>The commit hash, which the build appends to the informational version.</summary>
    public static string Commit { get; } =
        typeof(BuildConstants)
            .Assembly.GetCustomAttribute<AssemblyInformationalVersionAttribute>()
            ?.InformationalVersion.Split('+')
            is [_, var commit]
            ? commit
            : "";

    static string Of(string name) => Metadata.GetValueOrDefault(name, "");
}
