using Kernel.Level;

namespace Levels;

/// <summary>
/// Brings levels into the form in which the editor saves them, so that a save changes only what was edited, and gives
/// them the common speed.
/// </summary>
static class Tidying
{
    public static int Run()
    {
        foreach (var file in LevelFile.In(SearchOption.AllDirectories))
            file.Write(file.Read());
        return 0;
    }

    public static void Apply(LevelData level)
    {
        // The editor reads a queue's order from its containers' places, which play ignores.
        foreach (var generator in level.Generators)
        {
            var queue = generator.Containers.ConvertAll(id => level.CellBlocks.Single(container => container.ID == id));
            var places = queue
                .Select(container => container.Position)
                .OrderByDescending(at => at.Y)
                .ThenBy(at => at.X)
                .ToList();
            foreach (var (container, place) in queue.Zip(places))
                container.Position = place with { Z = container.Position.Z };
        }
        LevelOverlaps.Compute(level);
        level.SetConveyorSpeed();
    }
}
