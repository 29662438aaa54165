using Kernel.Level;

namespace Levels.Tests;

static class Puzzle
{
    /// <summary>Reads one of the small levels in this folder.</summary>
    public static LevelData Read(string name) =>
        new LevelFile(Path.Combine(AppContext.BaseDirectory, "Puzzles", $"{name}.json")).Read();
}
