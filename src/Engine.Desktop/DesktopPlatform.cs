using System.Runtime.InteropServices;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>Implements <see cref="IPlatform"/> with SDL.</summary>
sealed unsafe class DesktopPlatform(DesktopWindow window, string dataFolder) : IPlatform
{
    public string Name { get; } =
        OperatingSystem.IsWindows() ? "Windows"
        : OperatingSystem.IsMacOS() ? "macOS"
        : "Linux";
    public string DeviceModel { get; } = FindModel();

    // The host name often contains the player's name, and this value is sent to servers.
    public string DeviceName => DeviceModel;
    public string Language { get; } = FindLanguage();
    public float RefreshRate => window.RefreshRate;
    public DisplayInfo Display => window.Display;
    public string DataFolder => dataFolder;

    public string Clipboard
    {
        get => SDL_GetClipboardText() ?? "";
        set => SDL_SetClipboardText(value);
    }

    /// <summary>Opens web and mail addresses only, because the address may come from a server.</summary>
    public void OpenUrl(string url)
    {
        var isSafe =
            Uri.TryCreate(url, UriKind.Absolute, out var address) && address.Scheme is "https" or "http" or "mailto";
        if (!isSafe || !SDL_OpenURL(url))
            Log.Warning($"[Platform] Could not open {url}");
    }

    public void SetWideWindow(bool isWide) => window.SetWide(isWide);

    public Task<string?> PickFile(string extension) => window.PickFile(extension);

    public void Quit() => window.Close();

    static string FindModel()
    {
        const string product = "/sys/devices/virtual/dmi/id/product_name";
        try
        {
            if (File.Exists(product) && File.ReadAllText(product).Trim() is { Length: > 0 } name)
                return name;
        }
        catch (Exception ex) when (ex is IOException or UnauthorizedAccessException) { }
        return $"{RuntimeInformation.OSDescription} {RuntimeInformation.OSArchitecture}";
    }

    static string FindLanguage()
    {
        using var wanted = SDL_GetPreferredLocales();
        if (wanted == null || wanted.Count == 0)
            return "en";
        var language = PtrToStringUTF8(wanted[0].language);
        var country = PtrToStringUTF8(wanted[0].country);
        return country == null ? language ?? "en" : $"{language}-{country}";
    }
}
