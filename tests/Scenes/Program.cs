using Engine.Desktop;
using Scenes;

if (args.Length == 0)
{
    Console.WriteLine(
        "dotnet run --project tests/Scenes -- NAME opens a scene, NAME FOLDER takes its pictures without a window:"
    );
    foreach (var scene in TestScene.All())
        Console.WriteLine($"  {scene.Name, -14}{scene.About}");
    return 0;
}

var chosen = TestScene.All().FindAll(scene => scene.Name == args[0] || args[0] == "all");
if (chosen.Count == 0)
{
    Console.Error.WriteLine($"No scene is called '{args[0]}'");
    return 1;
}
if (args.Length == 1)
    return DesktopGame.Run("Loopline Scenes", chosen[0].Open, clock: chosen[0].Clock);
foreach (var scene in chosen)
    scene.SaveScreenshots(args[1]);
return 0;
