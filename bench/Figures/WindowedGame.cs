using System.Diagnostics;
using System.Numerics;
using System.Runtime.ExceptionServices;
using Engine.Desktop;
using Game.Core;
using Game.FeatureUnlock;
using Game.Progression;
using Kernel.View;

namespace Bench.Figures;

/// <summary>The whole game in a real window, with a new profile, driven by a script.</summary>
sealed class WindowedGame(Loop loop, Func<WindowedGame, Task> script) : ITick
{
    public const string Title = "Loopline Bench";

    /// <summary>The id of the level that <see cref="CrowdedLevel.MakePlayable"/> replaces.</summary>
    public const int CrowdedLevelID = 56;

    /// <summary>The id of the level that <see cref="CrowdedLevel.MakePicture"/> replaces.</summary>
    public const int PictureLevelID = 57;

    /// <summary>The same for the picture of <see cref="LargePictureFigure.Side"/> cells a side.</summary>
    public const int LargePictureLevelID = 58;

    static readonly Vector2 Tall = new(720, 1280),
        Wide = new(1920, 1080);

    Task? _run;
    long _frameStart;

    public Loop Loop => loop;

    int ITick.TickOrder => int.MinValue;

    /// <summary>Runs the game until the script ends or the meter closes the window.</summary>
    public static void Run(
        Func<WindowedGame, Task> script,
        IClock? clock = null,
        FrameMeter? meter = null,
        Action<DependencyContainer>? install = null,
        bool isWide = false
    )
    {
        var folder = Directory.CreateTempSubdirectory("loopline-bench-").FullName;
        var errors = 0;
        Log.Written += (level, _, _) => errors += level == LogLevel.Error ? 1 : 0;
        WindowedGame? game = null;
        try
        {
            Environment.SetEnvironmentVariable(Content.Override, CopyContent(folder));
            Environment.SetEnvironmentVariable(DataFolder.Override, folder);
            if (Environment.GetEnvironmentVariable(DesktopGame.ScreenOverride) == null)
                Environment.SetEnvironmentVariable(DesktopGame.ScreenOverride, "cpu");
            if (DesktopGame.Run(Title, Install, null, clock, meter, isWide ? Wide : Tall) != 0 || errors > 0)
                throw new InvalidOperationException("The game logged errors or could not open its window");
            if (game!._run?.Exception?.InnerException is { } failure)
                ExceptionDispatchInfo.Throw(failure);
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }

        void Install(DependencyContainer project)
        {
            GameInstaller.Install(project);
            install?.Invoke(project);
            game = new(project.Get<Loop>(), script);
            project.Bind(game);
        }
    }

    /// <summary>Resolves a service of the current game state.</summary>
    public T Get<T>() => InjectionContext.Instance.Container!.Get<T>();

    /// <summary>Enters a level and waits for its opening animation.</summary>
    public async Task EnterLevel(int id)
    {
        var progress = Get<IProfileManager>().Get<ProgressionProfile>();
        progress.LevelActiveID = id;
        progress.LevelGlobalID = id;
        // Their unlock windows would cover the level.
        Get<FeatureUnlockManager>().UnlockDue(Get<FeatureUnlockSettings>());
        var parameters = new CoreStateParams(new GameParams(id, "bench"));
        await Get<IGameStateGateway>().EnterGameplay(parameters, GameplayEntryOptions.None);
        await Until(() => !Get<ViewManager>().Animations.AnimationsGraph.IsLockedAny);
    }

    /// <summary>Waits for a condition, for at most a minute of game time.</summary>
    public async Task Until(Func<bool> test)
    {
        var end = loop.Frame.UnscaledTime + 60;
        await loop.Until(() => test() || loop.Frame.UnscaledTime > end);
        if (!test())
            throw new TimeoutException("The game did not reach the expected state");
    }

    /// <summary>Runs an action and returns the milliseconds of the longest frame until its task completes.</summary>
    public async Task<double> LongestFrameOf(Func<Task> action)
    {
        await loop.NextFrame();
        var task = action();
        var longest = 0.0;
        do
        {
            await loop.EndOfFrame();
            longest = Math.Max(longest, Stopwatch.GetElapsedTime(_frameStart).TotalMilliseconds);
        } while (!task.IsCompleted);
        await task;
        return longest;
    }

    void ITick.Tick(float dt)
    {
        _frameStart = Stopwatch.GetTimestamp();
        _run ??= RunScript();
    }

    async Task RunScript()
    {
        var platform = Get<IPlatform>();
        try
        {
            await Until(() =>
                Get<IGameStateHolder>().CurrState is { } state
                && state != typeof(InitState)
                && !Get<IGameStateManager>().IsSwitching
            );
            await script(this);
        }
        finally
        {
            platform.Quit();
        }
    }

    public static string CopyContent(string folder)
    {
        var source = Content.Find().Folder;
        var copy = Path.Combine(folder, "content");
        foreach (var file in Directory.EnumerateFiles(source, "*", SearchOption.AllDirectories))
        {
            var target = Path.Combine(copy, Path.GetRelativePath(source, file));
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            File.Copy(file, target);
        }
        var level = Path.Combine(copy, "levels", $"{CrowdedLevelID + 1:000}.json");
        File.WriteAllText(level, CrowdedLevel.MakePlayable().Data.ToText());
        File.WriteAllText(
            Path.Combine(copy, "levels", $"{PictureLevelID + 1:000}.json"),
            CrowdedLevel.MakePicture().ToText()
        );
        File.WriteAllText(
            Path.Combine(copy, "levels", $"{LargePictureLevelID + 1:000}.json"),
            CrowdedLevel.MakePicture(LargePictureFigure.Side).ToText()
        );
        return copy;
    }
}
