using System.Net.NetworkInformation;

namespace Engine;

/// <summary>The operating system services that the game uses.</summary>
public interface IPlatform
{
    /// <summary>"Linux", "Windows" or "macOS".</summary>
    string Name { get; }
    string DeviceModel { get; }
    string DeviceName { get; }

    /// <summary>Two-letter or regional tag of the system's language: "en", "pt-BR".</summary>
    string Language { get; }

    /// <summary>The refresh rate of the window's display, or 0 if unknown.</summary>
    float RefreshRate { get; }

    DisplayInfo Display => default;

    bool IsNetworkReachable => NetworkInterface.GetIsNetworkAvailable();

    /// <summary>The folder for saved games. It is never shared with another application.</summary>
    string DataFolder { get; }
    string Clipboard { get; set; }
    void OpenUrl(string url);
    void Quit();

    /// <summary>Widens an upright window for a desktop tool, or gives it back its size.</summary>
    void SetWideWindow(bool isWide) { }

    /// <summary>Shows the system's dialog for opening a file. Returns the path, or <c>null</c> if it was cancelled.</summary>
    /// <param name="extension">The extension of the offered files, without its dot.</param>
    /// <exception cref="PlatformNotSupportedException">The system has no such dialog.</exception>
    Task<string?> PickFile(string extension) => Task.FromException<string?>(new PlatformNotSupportedException());

    /// <inheritdoc cref="SafeFile.Write"/>
    void WriteFile(string path, ReadOnlySpan<byte> content) => SafeFile.Write(path, content);

    /// <summary>Appends text to a file, creating it if needed.</summary>
    void AppendFile(string path, string text) => File.AppendAllText(path, text);

    /// <summary>Runs slow work, such as file access, compression or hashing, off the main loop.</summary>
    Task<T> Background<T>(Func<T> work) => Task.Run(work);
}

/// <summary>Bind one to keep the window open when the user tries to close it.</summary>
public interface ICloseGuard
{
    /// <summary>Returns whether the window may close. A guard that refuses asks the user and quits by itself.</summary>
    bool TryClose();
}

/// <summary>Describes the window's display. Unknown values are 0.</summary>
/// <param name="Dpi">The nominal density, which follows from the desktop's scale.</param>
/// <param name="Inches">The diagonal at that density.</param>
/// <param name="MaxTextureSize">The longest side of a texture on the graphics card.</param>
/// <param name="GraphicsMemory">The memory of the graphics card, in megabytes.</param>
/// <param name="ShaderLevel">Ten times the version of the shading language, such as 46.</param>
public readonly record struct DisplayInfo(
    float Dpi,
    float Inches,
    int MaxTextureSize,
    int GraphicsMemory,
    int ShaderLevel
);
