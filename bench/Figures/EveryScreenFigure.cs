using System.Diagnostics;
using System.Runtime;
using System.Runtime.InteropServices;
using Engine.Graphics;
using Engine.Sound;
using Engine.Testing;
using Scenes;

namespace Bench.Figures;

/// <summary>Plays all scenes, which together show every screen, in one process and with the software renderer.</summary>
abstract class EveryScreenFigure : Figure
{
    byte[] _pixels = [];
    (HeadlessHost Host, PaintedFrames Frames)? _playing;

    protected virtual bool IsWide => false;

    /// <summary>Names the size of the window in a row, unless it is the usual one.</summary>
    protected string Size => IsWide ? " at 1920 × 1080" : "";

    protected virtual TestDevice CreateDevice() => new();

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
        var (width, height) = IsWide ? (1920, 1080) : (720, 1280);
        if (_pixels.Length == 0)
            _pixels = GC.AllocateArray<byte>(width * height * 4, pinned: true);
        var pixels = Marshal.UnsafeAddrOfPinnedArrayElement(_pixels, 0);
        using var frames = new PaintedFrames(width, height, pixels, pitch: width * 4);
        using var device = CreateDevice();
        using var host = new HeadlessHost(
            services =>
            {
                scene.Open(services);
                Install(services);
            },
            device
        );
        _playing = (host, frames);
        scene.Play(host, _ => OnScreen(host));
        _playing = null;
    }
}

/// <summary>Paints every screen in both themes. The result includes the editor.</summary>
class MemoryFigure : EveryScreenFigure
{
    long _most;
    int _screens;

    public override void Measure()
    {
        PlayScenes();
        Report($"most resident memory during {_screens} screens in 2 themes{Size}", _most / 1048576.0, "MB", 300);
    }

    protected override TestDevice CreateDevice() => new() { Sounds = new OwnSounds() };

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

    /// <summary>Decodes the sounds for each game anew, so that they are released with it.</summary>
    sealed class OwnSounds : ISoundLoader
    {
        public SoundClip Open(string path) => Ogg.Open(path);
    }
}

sealed class WideMemoryFigure : MemoryFigure
{
    protected override bool IsWide => true;
}

/// <summary>Finds each window's longest frame, with its painting, from its preparation until it is open.</summary>
class OpeningsFigure : EveryScreenFigure
{
    const int FrameMilliseconds = 16;

    readonly Dictionary<string, Opening> _first = [],
        _again = [];

    public override void Measure()
    {
        PlayScenes();
        Report("for the first time", _first, target: 50);
        Report("again", _again, target: 16);
    }

    protected override void Install(DependencyContainer services) =>
        services.Bind(new Timer(this, services.Get<Loop>(), services.Get<Canvas>()));

    protected override void OnScreen(HeadlessHost host) => Paint();

    void Report(string when, Dictionary<string, Opening> openings, double target)
    {
        var sorted = openings.OrderByDescending(each => each.Value.Time).ToList();
        Report(
            $"opening {sorted.Count} windows {when}{Size}: median",
            sorted[sorted.Count / 2].Value.Time,
            "ms",
            target
        );
        Report(
            $"  until it appears: longest ({sorted.MaxBy(each => each.Value.Delay).Key})",
            sorted.Max(each => each.Value.Delay),
            "ms",
            100
        );
        foreach (var (window, each) in sorted.Where((each, rank) => rank == 0 || Math.Round(each.Value.Time) > target))
            Report(
                $"  {window} ({each.Compiling:F0} ms compiling, {each.Collecting:F0} collecting)",
                each.Time,
                "ms",
                target
            );
    }

    /// <summary>The duration of a frame, and what the runtime took of it, in milliseconds.</summary>
    readonly record struct Opening(double Time, double Compiling, double Collecting)
    {
        /// <summary>The time from the window's preparation until it is drawn.</summary>
        public double Delay { get; init; }

        public static Opening operator -(Opening a, Opening b) =>
            new(a.Time - b.Time, a.Compiling - b.Compiling, a.Collecting - b.Collecting);

        public static Opening Now(Stopwatch frame) =>
            new(
                frame.Elapsed.TotalMilliseconds,
                JitInfo.GetCompilationTime(currentThread: true).TotalMilliseconds,
                GC.GetTotalPauseDuration().TotalMilliseconds
            );
    }

    sealed class Timer(OpeningsFigure figure, Loop loop, Canvas canvas) : ITick
    {
        readonly HashSet<Type> _opened = [];
        readonly Stopwatch _frame = new();
        Opening _start;
        int _opening;
        bool _isPrepared;

        int ITick.TickOrder => int.MinValue;

        void ITick.Tick(float dt)
        {
            // A window that is prepared after the drawing belongs to the next frame.
            if (_isPrepared)
                return;
            Pause();
            _frame.Restart();
            _start = Opening.Now(_frame);
        }

        /// <summary>Leaves the time between two frames to the threads that bake pictures, as a real window does.</summary>
        void Pause()
        {
#pragma warning disable RS0030 // The game must stand still meanwhile.
            if (_opening > 0)
                Thread.Sleep(Math.Max(0, FrameMilliseconds - (int)_frame.ElapsedMilliseconds));
#pragma warning restore RS0030
        }

        [EventHandler(WindowEvent.SHOW_PREPARATION)]
        async Task OnOpening(Type window, WindowModel model)
        {
            var times = _opened.Add(window) ? figure._first : figure._again;

            // The screen below has long been painted when a player opens a window.
            _frame.Stop();
            var before = Opening.Now(_frame);
            figure.Paint();
            _start -= before - Opening.Now(_frame);
            _frame.Start();
            _isPrepared = true;
            _opening++;
            var longest = default(Opening);
            var delay = 0.0;
            var start = Stopwatch.GetTimestamp();
            do
            {
                await loop.EndOfFrame();
                figure.Paint();
                var frame = Opening.Now(_frame) - _start;
                if (frame.Time > longest.Time)
                    longest = frame;
                if (delay == 0 && model.ShowInitiation.IsDone && !canvas.HasArrivals)
                    delay = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
                _isPrepared = false;
            } while (!model.ShowCompletion.IsDone);
            _opening--;
            times.TryAdd(window.Name, longest with { Delay = delay });
        }
    }
}

sealed class WideOpeningsFigure : OpeningsFigure
{
    protected override bool IsWide => true;
}
