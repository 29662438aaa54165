namespace Levels;

/// <summary>
/// Finds the levels whose win screens lead home. Each win brings blocks for the building, and those that a full stage
/// has no room for are dropped, so the player must come home after every level that fills one.
/// </summary>
static class HomeVisits
{
    /// <summary>The visit for the tutorial of the dark theme.</summary>
    const int DarkTheme = 14;

    public static IEnumerable<int> Find() =>
        Building
            .Follow()
            .Where(step => step.IsFull || step.Level.Number is Building.Start or DarkTheme)
            .Select(step => step.Level.Number);
}
