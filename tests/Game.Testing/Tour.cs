using Engine.Graphics;
using Game.Core;
using Game.Progression;
using SkiaSharp;

namespace Game.Testing;

/// <summary>Visits levels, makes one move in each and renders the frames.</summary>
public sealed class Tour : IDisposable
{
    /// <summary>The first level from which none ends after one tap.</summary>
    public const int First = 5;

    const int Width = 540,
        Height = 960;

    readonly Player _player = new();
    readonly Random _random = new(7);
    readonly SKBitmap _memory = new(Width, Height, SKColorType.Bgra8888, SKAlphaType.Premul);
    readonly PaintedFrames _frames;

    public Tour() => _frames = new(Width, Height, _memory.GetPixels(), _memory.RowBytes);

    /// <summary>Returns the size of the managed heap after a full collection.</summary>
    public static long HeapSize()
    {
        // Objects released by a finalizer are only freed by the next collection.
        for (var i = 0; i < 3; i++)
        {
            GC.Collect();
            GC.WaitForPendingFinalizers();
        }
        return GC.GetTotalMemory(forceFullCollection: true);
    }

    /// <returns>A weak reference to the level.</returns>
    public WeakReference Visit(int number)
    {
        var host = _player.Host;
        host.Get<IProfileManager>().Get<ProgressionProfile>().LevelActiveID = number;
        host.Get<IGameStateGateway>()
            .EnterGameplay(new CoreStateParams(new GameParams(number, "meta")), default)
            .Forget();
        _player.WaitForLevel();
        var cells = _player
            .Level.AllContainers.SelectMany(static container => container.Slots)
            .Where(static cell => cell.CanExtract);
        _player.Click(_random.GetItems(cells.ToArray(), 1)[0]);
        for (var i = 0; i < 4; i++)
        {
            host.Step(30);
            _frames.Paint(host.Host);
        }
        host.Lines.Clear();
        return new(_player.Level);
    }

    public void Dispose()
    {
        _player.Dispose();
        _frames.Dispose();
        _memory.Dispose();
    }
}
