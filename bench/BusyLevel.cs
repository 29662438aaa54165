using Engine.Desktop;
using Scenes;

/// <summary>A level as full as they get, in a real window: what its frames cost. The figures to hold stand in docs/house.md.</summary>
static class BusyLevel
{
    public static int Run()
    {
        var meter = new FrameMeter(1000);
        var code = DesktopGame.Run("Loopline Bench", Exhibit.All().Find(exhibit => exhibit.Name == "busylevel")!.Open, meter: meter);
        if (code == 0)
            Console.WriteLine($"""
                our work per frame   {meter.Work(0.5):0.0} ms median, {meter.Work(0.99):0.0} ms at the 99th percentile
                uncapped             {meter.Rate:0} frames a second
                all processors       {meter.Processor:0.0} ms a frame
                allocated            {meter.StepBytes} bytes a step, {meter.DrawBytes} bytes a drawing
                """);
        return code;
    }
}
