using Kernel.Tests.Level;

/// <summary>Builds a level with any number of containers along a large conveyor of 120 slots.</summary>
static class CrowdedLevel
{
    public const int Slots = 120;
    const int Ring = 20;

    /// <param name="cells">The first container's cells. Colors increase by one with each further container.</param>
    public static TestLevel Make(int containers, string cells)
    {
        var level = new TestLevel(Ring, Ring, Slots);
        for (var i = 0; i < containers; i++)
        {
            var at = i * (level.Segments.Count - 3) / containers;
            var kinds = cells.Select(c => char.IsDigit(c) ? ((c - '0' + i) % containers).ToString() : c.ToString());
            level.Container(string.Concat(kinds), at, at + 1, at + 2);
        }
        return level;
    }
}
