namespace Game.Items;

/// <summary>The states of the HUD's counters that many windows ask for.</summary>
public static class CounterStates
{
    /// <summary>Keeps coins and lives in sight above the veil.</summary>
    public static IReadOnlyDictionary<string, WidgetState> Spending { get; } =
        new Dictionary<string, WidgetState>
        {
            [GameItems.Coins.Reference.ToString()] = WidgetState.ForegroundPart,
            [GameItems.Lives.Reference.ToString()] = WidgetState.ForegroundPart,
        };

    /// <summary>Keeps coins and lives behind a full-screen window, even if a window below has raised them.</summary>
    public static IReadOnlyDictionary<string, WidgetState> Covered { get; } =
        Spending.ToDictionary(counter => counter.Key, _ => WidgetState.BackgroundFull);
}
