using Engine.Testing;
using Scenes;

if (args.Length == 0)
{
    Console.WriteLine("Scenes to open: dotnet run --project tests/Scenes -- NAME, or NAME FOLDER to take its pictures without a window");
    foreach (var exhibit in Exhibit.All()) Console.WriteLine($"  {exhibit.Name,-12} {exhibit.About}");
    return 0;
}

var chosen = Exhibit.All().Where(e => e.Name == args[0] || args[0] == "all").ToList();
if (chosen.Count == 0)
{
    Console.Error.WriteLine($"No scene is called '{args[0]}'");
    return 1;
}
foreach (var exhibit in chosen)
{
    using var host = new HeadlessHost(exhibit.Install);
    exhibit.Build(host.Services);
    exhibit.Play(host, name => host.Shot(Path.Combine(args.ElementAtOrDefault(1) ?? "scenes", $"{exhibit.Name}{name}.png"), 1080, 1920));
}
return 0;
