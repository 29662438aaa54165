using System.Runtime.InteropServices;
using Engine.Graphics;

namespace Game.Services.Tracking;

/// <summary>Describes the device once per run. Values that a desktop does not report are sent as 0.</summary>
sealed class EnvironmentTracker(QMX qmx, IPlatform platform, Canvas canvas)
{
    const int Megabyte = 1 << 20;

    [EventHandler(ApplicationEventSignal.STARTUP)]
    void OnStartup() =>
        qmx.LogEvent(
            "user_environment",
            new()
            {
                { "os", Device.OperatingSystem },
                { "model", platform.DeviceModel },
                { "name", platform.DeviceModel }, // A host name often contains its owner's name.
                { "lang", platform.Language },
                { "cpu", RuntimeInformation.ProcessArchitecture },
                { "system_memory", GC.GetGCMemoryInfo().TotalAvailableMemoryBytes / Megabyte },
                { "graphics_memory", platform.Display.GraphicsMemory },
                { "texture_size", platform.Display.MaxTextureSize },
                { "resolution", $"{canvas.WindowSize.X:0} x {canvas.WindowSize.Y:0} @ {platform.RefreshRate:0}Hz" },
                { "screen_size", platform.Display.Inches },
                { "screen_dpi", platform.Display.Dpi },
                { "shader_level", platform.Display.ShaderLevel },
            }
        );
}
