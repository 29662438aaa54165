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
if (chosen.Count == 0)
{
    Console.Error.WriteLine($"No scene is called '{args[0]}'");
    return 1;
}
if (args.Length == 1)
    return DesktopGame.Run("Loopline Scenes", chosen[0].Open, clock: chosen[0].Clock);
var locale = Enum.GetValues<Locale>().FirstOrDefault(locale => args[2..].Contains(locale.Code()), Locale.EN);
Theme[] themes = [.. new[] { Theme.Light, Theme.Dark }.Where(theme => args[2..].Contains(theme.Name))];
(int, int)[] sizes = [.. args[2..].Select(TestScene.ParseSize).OfType<(int, int)>()];
foreach (var scene in chosen)
    scene.SaveScreenshots(args[1], locale, themes, sizes, isFilmed: args[2..].Contains("film"));
return 0;
