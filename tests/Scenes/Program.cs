using Engine.Desktop;
using Scenes;

if (args.Length == 0)
{
    Console.WriteLine(
        "dotnet run --project tests/Scenes -- NAME opens a scene, NAME FOLDER takes its pictures without a window:"
    );
    foreach (var exhibit in Exhibit.All())
        Console.WriteLine($"  {exhibit.Name, -14}{exhibit.About}");
    return 0;
}

var chosen = Exhibit.All().FindAll(exhibit => exhibit.Name == args[0] || args[0] == "all");
if (chosen.Count == 0)
{
    Console.Error.WriteLine($"No scene is called '{args[0]}'");
    return 1;
}
if (args.Length == 1)
    return DesktopGame.Run("Loopline Scenes", chosen[0].Open, clock: chosen[0].Clock);
foreach (var exhibit in chosen)
    exhibit.Photograph(args[1]);
return 0;
