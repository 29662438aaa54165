using Engine.Graphics;
using Game.Progression;
using SkiaSharp;

namespace Game.Tests.Core;

/// <summary>Goes from level to level, plays a little in each, and draws it all.</summary>
sealed class Tour : IDisposable
{
    /// <summary>From here on no level is over after one tap.</summary>
    public const int First = 5;

    const int Width = 540,
        Height = 960;

    readonly Player _player = new();
    readonly Random _random = new(7);
    readonly SKBitmap _memory = new(Width, Height, SKColorType.Bgra8888, SKAlphaType.Premul);
    readonly PaintedFrames _frames;

    public Tour() => _frames = new(Width, Height, _memory.GetPixels(), _memory.RowBytes);

    /// <summary>What is still in use, after everything else was collected.</summary>
    public static long HeapSize()
    {
        // What a finalizer lets go is only collected the next time.
        for (var i = 0; i < 3; i++)
        {
            GC.Collect();
            GC.WaitForPendingFinalizers();
        }
        return GC.GetTotalMemory(forceFullCollection: true);
    }

    /// <returns>The level, without keeping it.</returns>
    public WeakReference Visit(int number)
    {
        var host = _player.Host;
        host.Get<IProfileManager>().Get<ProgressionProfile>().LevelActiveID = number;
        host.Get<IGameStateGateway>().EnterMeta().Forget();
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
