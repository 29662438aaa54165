using System.Runtime.InteropServices;

namespace Core.Common;

/// <summary>Information about the device and the build.</summary>
public static class Device
{
    public const string ANDROID = "Android";
    public const string IOS = "iOS";
    public const string AMAZON = "Amazon";
    public const string WIN = "StandaloneWindows64";
    public const string MAC = "StandaloneOSX";
    public const string LNX = "StandaloneLinux";
    public const string WSA = "WSAPlayer";
    public const string WEB = "WebGL";
    public const string UNDEFINED = "undefined";

    /// <summary>The length beyond which the ID of a device or player must be damaged.</summary>
    internal const int MaxIdLength = 200;

    const string IdKey = "Device.ID";

    public static IReadOnlyList<string> Platforms { get; } = [ANDROID, IOS, AMAZON, WIN, MAC, LNX, WSA];

    public static string Platform { get; } =
        System.OperatingSystem.IsWindows() ? WIN
        : System.OperatingSystem.IsMacOS() ? MAC
        : System.OperatingSystem.IsLinux() ? LNX
        : UNDEFINED;

    public static bool Android => Platform == ANDROID;
    public static bool Ios => Platform == IOS;
    public static bool Amazon => Platform == AMAZON;
    public static bool WindowsUniversal => Platform == WSA;
    public static bool WebGL => Platform == WEB;
    public static bool Mobile => Android || Ios || Amazon;
    public static bool Standalone => Platform is WIN or MAC or LNX or WSA;
    public static bool Editor => false;

    public static string AppCode => BuildConstants.ApplicationCode;
    public static string Version => BuildConstants.ApplicationVersion;
    public static int VersionCode => BuildConstants.BundleVersionCode;

    /// <summary>"Ubuntu 24.04 (6.8.0)" or the like.</summary>
    public static string OperatingSystem { get; } =
        $"{RuntimeInformation.OSDescription} ({Environment.OSVersion.Version})";

    /// <summary>The device's ID, generated once and stored in its settings.</summary>
    public static string UserID
    {
        get
        {
            var settings = Running<ISettings>.Service;
            if (settings.GetText(IdKey) is { Length: <= MaxIdLength } known && !string.IsNullOrWhiteSpace(known))
                return known;
            var made = Guid.NewGuid().ToString("N");
            settings.Set(IdKey, made);
            settings.Save();
            return made;
        }
    }

    /// <summary>The same as <see cref="UserID"/>, since desktops have no vendor ID.</summary>
    public static string VendorID => UserID;

    /// <inheritdoc cref="VendorID"/>
    public static string VendorId => UserID;

    /// <summary>Set by the attribution service; <c>null</c> until then.</summary>
    public static string? AdjustID { get; set; }

    /// <inheritdoc cref="AdjustID"/>
    public static string? AdvertID { get; set; }

    public static bool IsNetworkReachable => Running<Transport>.Service.IsNetworkReachable;

    /// <summary>Returns an empty string, since only phones have an app set ID.</summary>
    public static Task<string> GetGoogleAppSetIDAsync(CancellationToken ct = default) => Task.FromResult("");
}

/// <summary>The device's name and model for analytics.</summary>
public static class AnalyticsDeviceInfo
{
    public static string DeviceName => Running<IPlatform>.Service.DeviceModel;
    public static string DeviceModel => "";
}
