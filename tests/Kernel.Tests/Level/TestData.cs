/*
 * Reads a test input file by name from Level/Data under the test's output folder.
 */
namespace Kernel.Tests.Level;

static class TestData
{
    public static string Read(string name) =>
        File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "Level", "Data", name));
}
