using Game.Progression;

namespace Game.Core;

/// <summary>Counts the consecutive wins of this run.</summary>
public sealed class WinStreakLogger
{
    public int Wins { get; private set; }

    public void Clear() => Wins = 0;

    [EventHandler(ProgressionEvent.PUBLISH)]
    void OnLevel(ProgressionEvent e) => Wins = e.WinStreak < 1 ? 0 : Wins + 1;
}
