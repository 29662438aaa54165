using Kernel.Level;

namespace Levels;

/// <summary>Lists the levels in which each mechanic appears.</summary>
static class MechanicsTable
{
    public const string Layers = "layers",
        Fog = "fog",
        Lever = "lever",
        Fork = "fork";

    /// <summary>What a level can have besides the mechanics that the game names.</summary>
    public static IReadOnlyList<string> Extras { get; } = [Layers, Fog, Lever, Fork];

    /// <summary>Returns the level numbers by mechanic, in the order of first appearance.</summary>
    public static ILookup<string, int> Read() =>
        (
            from file in LevelFile.All
            where file.Name.All(char.IsAsciiDigit) // A designer may have saved others there.
            from mechanic in Find(file.Read())
            select (mechanic, file.Name)
        ).ToLookup(use => use.mechanic, use => int.Parse(use.Name));

    public static int Run()
    {
        Console.WriteLine($"{"mechanic", -18}first  levels");
        foreach (var levels in Read())
            Console.WriteLine($"{levels.Key, -18}{levels.First(), 5}{levels.Count(), 8}");
        return 0;
    }

    static IEnumerable<string> Find(LevelData data)
    {
        var level = LevelFile.Build(data);
        foreach (var mechanic in LevelMechanicsResolver.GetMechanics(level))
            yield return mechanic;
        if (level.AllContainers.Exists(container => container.IsOverlapped))
            yield return Layers;
        if (level.FogEnabled)
            yield return Fog;
        if (data.Reverser != null)
            yield return Lever;
        if (data.HasFork)
            yield return Fork;
    }
}
