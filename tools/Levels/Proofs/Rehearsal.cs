using Kernel.Level;
using Kernel.Tests.Session;

namespace Levels.Proofs;

/// <summary>
/// Plays a level in the game itself, with all its animations. Each tap waits until everything has come to rest, and then for a pause.
/// </summary>
sealed class Rehearsal : IDisposable
{
    const double LongestRest = 60;

    readonly TestSession _session;
    readonly double _pause;

    public Rehearsal(LevelData level, double frameRate = 60, double pause = 0)
    {
        _session = new(level);
        _session.Host.Clock.Step = 1 / frameRate;
        _pause = pause;
        _session.Begin();
    }

    public LevelModel Level => _session.Level;
    public bool IsWon => Level.Locked == LockedValue.Win;
    public double Seconds { get; private set; }

    /// <summary>False when nothing moves, or when the level is lost or seems so for a moment: the game would say it.</summary>
    public bool Tap(int slot)
    {
        for (var end = Seconds + _pause; Seconds < end; )
            Step();
        if (!_session.Tap(slot))
            return false;
        for (var end = Seconds + LongestRest; Seconds < end; )
        {
            Step();
            if (Level.Locked != LockedValue.None)
                return IsWon;
            if (IsAtRest)
                return true;
        }
        return false;
    }

    public void Dispose() => _session.Dispose();

    /// <summary>Nothing flies, and no container wants what rides on the conveyor.</summary>
    bool IsAtRest =>
        !_session.Graph.IsLockedAny
        && Level.ConveyorUnloaderModel.ItemsCount == 0
        && Level.CollectConveyorContext().AmountInserted == 0;

    void Step()
    {
        _session.Host.Step();
        Seconds += _session.Host.Clock.Step;
    }
}
