/*
 * Lists the JSON level files beside the test binaries by bare name, sorted, and reads one by that
 * name.
 */
namespace Kernel.Tests.Session;

/// <summary>The level files that ship with the tests.</summary>
static class TestLevels
{
    /// <summary>
    /// Must stay above All, whose initializer uses it: static initializers run in textual order.
    /// </summary>
    static readonly string Folder = Path.Combine(AppContext.BaseDirectory, "Level", "Data");

    public static string[] All { get; } =
    [.. Directory.GetFiles(Folder, "0*.json").Select(file => Path.GetFileName(file)!).Order()];

    public static string Read(string file) => File.ReadAllText(Path.Combine(Folder, file));
}
