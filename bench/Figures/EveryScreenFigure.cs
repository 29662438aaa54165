using System.Diagnostics;
using System.Runtime.InteropServices;
using Engine.Graphics;
using Engine.Testing;
using Scenes;

namespace Bench.Figures;

/// <summary>Plays all scenes, which together show every screen, in one process and with the software renderer.</summary>
abstract class EveryScreenFigure : Figure
{
    const int Width = 720,
        Height = 1280;

    readonly byte[] _pixels = GC.AllocateArray<byte>(Width * Height * 4, pinned: true);
    (HeadlessHost Host, PaintedFrames Frames)? _playing;

    protected virtual void Install(DependencyContainer services) { }

    /// <summary>Called wherever a scene would take a picture.</summary>
    protected abstract void OnScreen(HeadlessHost host);

    protected void PlayScenes()
    {
        // Some scenes move the clock with the admin panel.
        AppContext.SetSwitch("Loopline.Admin", true);
        // A scene keeps its game alive, so each is let go after it was played.
        for (var scenes = TestScene.All(); scenes.Count > 0; scenes.RemoveAt(0))
        {
            Play(scenes[0]);
            GC.Collect();
        }
    }

    protected void Paint() => _playing?.Frames.Paint(_playing.Value.Host.Host);

    void Play(TestScene scene)
    {
        var pixels = Marshal.UnsafeAddrOfPinnedArrayElement(_pixels, 0);
        using var frames = new PaintedFrames(Width, Height, pixels, pitch: Width * 4);
        using var host = new HeadlessHost(services =>
        {
            scene.Open(services);
            Install(services);
        });
        _playing = (host, frames);
        scene.Play(host, _ => OnScreen(host));
        _playing = null;
    }
}

/// <summary>Paints every screen in both themes. The result includes the editor and the tests' cache of all sounds.</summary>
sealed class MemoryFigure : EveryScreenFigure
{
    long _most;
    int _screens;

    public override void Measure()
    {
        PlayScenes();
        Report($"most resident memory during {_screens} screens in 2 themes", _most / 1048576.0, "MB", 300);
    }

    protected override void OnScreen(HeadlessHost host)
    {
        var theme = host.Canvas.Theme;
        host.Canvas.Theme = theme.IsDark ? Theme.Light : Theme.Dark;
        Paint();
        host.Canvas.Theme = theme;
        Paint();
        _screens++;
        _most = Math.Max(_most, Environment.WorkingSet);
    }
}

/// <summary>Finds each window's longest frame, with its painting, from its preparation until it is open.</summary>
sealed class OpeningsFigure : EveryScreenFigure
{
    readonly Dictionary<string, double> _first = [],
        _again = [];

    public override void Measure()
    {
        PlayScenes();
        Report("for the first time", _first, target: 50);
        Report("again", _again, target: 16);
    }

    protected override void Install(DependencyContainer services) =>
        services.Bind(new Timer(this, services.Get<Loop>()));

    protected override void OnScreen(HeadlessHost host) => Paint();

    static void Report(string when, Dictionary<string, double> times, double target)
    {
        var sorted = times.OrderByDescending(each => each.Value).ToList();
        Report($"opening {sorted.Count} windows {when}: median", sorted[sorted.Count / 2].Value, "ms", target);
        foreach (var (window, time) in sorted.Where((each, rank) => rank == 0 || Math.Round(each.Value) > target))
            Report($"  {window}", time, "ms", target);
    }

    sealed class Timer(OpeningsFigure figure, Loop loop) : ITick
    {
        readonly HashSet<Type> _opened = [];
        readonly Stopwatch _frame = new();
        bool _isPrepared;

        int ITick.TickOrder => int.MinValue;

        void ITick.Tick(float dt)
        {
            // A window that is prepared after the drawing belongs to the next frame.
            if (!_isPrepared)
                _frame.Restart();
        }

        [EventHandler(WindowEvent.SHOW_PREPARATION)]
        async Task OnOpening(Type window, WindowModel model)
        {
            var times = _opened.Add(window) ? figure._first : figure._again;

            // The screen below has long been painted when a player opens a window.
            _frame.Stop();
            figure.Paint();
            _frame.Start();
            _isPrepared = true;
            var longest = 0.0;
            do
            {
                await loop.EndOfFrame();
                figure.Paint();
                longest = Math.Max(longest, _frame.Elapsed.TotalMilliseconds);
                _isPrepared = false;
            } while (!model.ShowCompletion.IsDone);
            times.TryAdd(window.Name, longest);
        }
    }
}
