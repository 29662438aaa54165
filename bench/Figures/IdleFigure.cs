using System.Diagnostics;
using Game.Competitions.Leagues;
using Game.Meta.Collections;

namespace Bench.Figures;

/// <summary>Measures the processor time of the game while nothing is touched, in percent of one core.</summary>
sealed class IdleFigure : Figure
{
    /// <summary>The largest level that ships with the game.</summary>
    const int LargeLevelID = 49;

    /// <summary>Long enough for the runtime to recompile hot code, and for the window to lower its frame rate.</summary>
    const float WarmUpSeconds = 12;

    static readonly TimeSpan Duration = TimeSpan.FromSeconds(3);

    public override void Measure() => WindowedGame.Run(Script);

    /// <summary>Returns the processor use of a game that is left alone.</summary>
    public static async Task<double> ProcessorUse(WindowedGame game)
    {
        await game.Loop.DelayUnscaled(WarmUpSeconds);
        return await Task.Run(Sample);
    }

    static async Task Script(WindowedGame game)
    {
        await game.EnterLevel(LargeLevelID);
        Report($"processor use in level {LargeLevelID + 1}", await ProcessorUse(game), "%", 10);
        await game.Get<IGameStateGateway>().EnterMeta();
        Report("  at home, behind an event's window", await ProcessorUse(game), "%", 5);
        while (game.Get<WindowManager>().IsAnyShown)
        {
            game.Loop.Input.Post(Key.Escape);
            await game.Loop.DelayUnscaled(2);
        }
        Report("  at home", await ProcessorUse(game), "%", 5);
        await game.Get<LeaguesManager>().Leagues!.Show("bench").ShowCompletion;
        Report("  on the league tab", await ProcessorUse(game), "%", 5);
        await game.Get<LeaguesManager>().Leagues!.Hide()!.HideCompletion;
        await game.Get<MetaCollectionsManager>().ShowWindow(auto: false).ShowCompletion;
        Report("  on the album tab", await ProcessorUse(game), "%", 5);
        await game.EnterLevel(WindowedGame.CrowdedLevelID);
        Report("  in the level of 40 containers", await ProcessorUse(game), "%", 10);
        game.Get<IQuitManager>().Show("bench").Forget();
        await game.Until(() => game.Loop.TimeScale == 0);
        Report("  paused behind a window", await ProcessorUse(game), "%", 5);

        var wasHidden = false;
        game.Loop.ApplicationEventRaised += raised => wasHidden |= raised == ApplicationEvent.Pause;
        var hidden = await Task.Run(SampleHidden);
        if (!wasHidden)
            throw new InvalidOperationException("The window could not be hidden");
        Report("  hidden", hidden, "%", 0);
    }

    /// <summary>Needs X11 and xdotool. Runs on another thread, because the loop stops while the window is hidden.</summary>
    static double SampleHidden()
    {
        Xdotool("windowunmap");
        Sample();
        var use = Sample();
        Xdotool("windowmap");
        return use;

        static void Xdotool(string command)
        {
            using var tool = Process.Start("xdotool", ["search", "--name", $"^{WindowedGame.Title}$", command]);
            tool.WaitForExit();
        }
    }

    static double Sample()
    {
        var before = Environment.CpuUsage.TotalTime;
        var watch = Stopwatch.StartNew();
        Thread.Sleep(Duration);
        return 100 * ((Environment.CpuUsage.TotalTime - before) / watch.Elapsed);
    }
}
