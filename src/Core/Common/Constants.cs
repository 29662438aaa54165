namespace Core.Common;

/// <summary>What kind of build this is.</summary>
public static class Constants
{
    /// <summary>Administrator tools and cheats: in debug builds, and in tests whatever they were built with.</summary>
    public static bool Admin { get; } = AppContext.TryGetSwitch("Loopline.Admin", out var on) ? on : IsDebugBuild;
    public static bool Release => !Admin;
    public static bool Analytics => true;
    public static bool Editor => false;

    /// <summary>Indented JSON documents, the development server by default, reports marked "Debug".</summary>
    public static bool Debug { get; set; }

    /// <summary>Texts show as their keys.</summary>
    public static bool DebugLocales { get; set; }

#if DEBUG
    const bool IsDebugBuild = true;
#else
    const bool IsDebugBuild = false;
#endif
}
