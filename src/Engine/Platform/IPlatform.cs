using System.Net.NetworkInformation;

namespace Engine;

/// <summary>What the game asks of the system it runs on.</summary>
public interface IPlatform
{
    /// <summary>"Linux", "Windows" or "macOS".</summary>
    string Name { get; }
    string DeviceModel { get; }
    string DeviceName { get; }

    /// <summary>Two-letter or regional tag of the system's language: "en", "pt-BR".</summary>
    string Language { get; }

    /// <summary>Frames a second of the screen the window is on; 0 when unknown.</summary>
    float RefreshRate { get; }

    bool IsNetworkReachable => NetworkInterface.GetIsNetworkAvailable();

    /// <summary>Where saved games live; always a folder of the game's own.</summary>
    string DataFolder { get; }
    string Clipboard { get; set; }
    void OpenUrl(string url);
    void ShowMessage(string title, string text);
    void Quit();

    /// <summary>Slow work that keeps no frame waiting: reading and writing files, packing, hashing.</summary>
    Task<T> Background<T>(Func<T> work) => Task.Run(work);
}

/// <summary>What the system tells the game.</summary>
public enum ApplicationEvent
{
    Pause,
    Resume,
    Focus,
    Unfocus,
    Quit,
    LowMemory,
}
