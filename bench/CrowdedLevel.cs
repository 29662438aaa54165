using Kernel.Tests.Level;

/// <summary>As many containers as a test asks for, side by side along a large ring with 120 slots.</summary>
static class CrowdedLevel
{
    public const int Slots = 120;
    const int Ring = 20;

    /// <param name="cells">Of the first container; the kinds go up by one with each further one.</param>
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
