using Engine.Desktop;
using Scenes;

/// <summary>A level as full as they get, in a real window: what its frames cost.</summary>
static class BusyLevel
{
    /// <param name="screen">"gl" or "cpu", else what the game itself would take.</param>
    public static int Run(string? screen = null)
    {
        if (screen != null)
            Environment.SetEnvironmentVariable(DesktopGame.ScreenOverride, screen);
        var meter = new FrameMeter(1000);
        var code = DesktopGame.Run(
            "Loopline Bench",
            TestScene.All().Find(exhibit => exhibit.Name == "busylevel")!.Open,
            meter: meter
        );
        if (code != 0)
            return code;
        Console.WriteLine($"busy level, {screen ?? "as the game draws"}");
        Figures.Show("  our work per frame, median", $"{meter.Work(0.5):0.0} ms", "4 ms");
        Figures.Show("  99th percentile", $"{meter.Work(0.99):0.0} ms", "10 ms");
        Figures.Show("  uncapped", $"{1000 / meter.Rate:0.0} ms", $"{1000 / 90.0:0.0} ms: 90 frames a second");
        Figures.Show("  on all processors together", $"{meter.Processor:0.0} ms");
        Figures.Show("  allocated by a step", $"{meter.StepBytes} bytes", "0 bytes");
        Figures.Show("  allocated by a drawing", $"{meter.DrawBytes} bytes", screen == "gl" ? "2 KB" : "6 KB");
        return 0;
    }
}
