/*
 * Runs the test scenes from the command line: no argument lists them, one opens a scene in a
 * window, and more save pictures of the chosen scenes. Scene names and options are checked before
 * use, and a bad one ends the run with code 1.
 */
using Engine.Desktop;
using Engine.Graphics;
using Scenes;

if (args.Length == 0)
{
    Console.WriteLine(
        "dotnet run --project tests/Scenes -- NAME opens a scene, NAME[,NAME] FOLDER [LANGUAGE] [light] [dark] [SIZE...] [film] takes its pictures:"
    );
    foreach (var scene in TestScene.All())
        Console.WriteLine($"  {scene.Name, -19}{scene.About}");
    return 0;
}

var chosen = TestScene.All().FindAll(scene => args[0].Split(',').Contains(scene.Name) || args[0] == "all");
// Except keeps the names that match no scene: for "A,B" with only A known, B is reported.
if (args[0] != "all" && args[0].Split(',').Except(chosen.Select(scene => scene.Name)).FirstOrDefault() is { } unknown)
{
    Console.Error.WriteLine($"No scene is called '{unknown}'");
    return 1;
}
if (args.Length == 1)
    return DesktopGame.Run("Loopline Scenes", chosen[0].Open, clock: chosen[0].Clock);
string[] known = ["film", Theme.Light.Name, Theme.Dark.Name, .. Enum.GetValues<Locale>().Select(one => one.Code())];
if (args[2..].Except(known).FirstOrDefault(option => TestScene.ParseSize(option) == null) is { } misread)
{
    Console.Error.WriteLine($"'{misread}' is no language, theme or size, such as 540 or 1366x768");
    return 1;
}
// The enum's order decides between several languages, not the order of the arguments; English is
// used when none is given.
var locale = Enum.GetValues<Locale>().FirstOrDefault(locale => args[2..].Contains(locale.Code()), Locale.EN);
Theme[] themes = [.. new[] { Theme.Light, Theme.Dark }.Where(theme => args[2..].Contains(theme.Name))];
(int, int)[] sizes = [.. args[2..].Select(TestScene.ParseSize).OfType<(int, int)>()];
foreach (var scene in chosen)
    scene.SaveScreenshots(args[1], locale, themes, sizes, isFilmed: args[2..].Contains("film"));
return 0;
