namespace Game.Services.Analytics;

/// <summary>Debug controls that turn analytics off or echo events to the log.</summary>
sealed class AnalyticsCheats(QMX qmx) : ICheatProvider
{
    public int Priority => 0;

    public IEnumerable<CheatList> Cheats =>
        [
            new(
                "Analytics",
                0,
                new CheatItem.Checkbox("Record events", qmx.Active, _ => qmx.Switch()),
                new CheatItem.Checkbox("Echo events to the log", qmx.VerboseLogs, _ => qmx.Verbose())
            ),
        ];
}
