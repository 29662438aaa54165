using System.Diagnostics;
using Precompile;

if (args is not [var game, var program, .. var arguments])
{
    Console.Error.WriteLine(
        """
        dotnet run --project tools/Precompile -- GAME PROGRAM [ARGUMENTS]

        Runs a program and adds the generic methods that it compiled to src/App/Precompiled.mibc. Publishing compiles
        them ahead. GAME is the folder of a published game; only classes of its assemblies count. Record a start of the
        game itself, and every screen with a release build of tests/Scenes and the arguments "all FOLDER light 720x1280".
        """
    );
    return 1;
}

const string ProfileFile = "src/App/Precompiled.mibc";
var trace = Path.GetTempFileName();
try
{
    var start = new ProcessStartInfo(program, arguments);
    start.Environment["DOTNET_EnableEventPipe"] = "1";
    start.Environment["DOTNET_EventPipeConfig"] = Recording.Events;
    start.Environment["DOTNET_EventPipeOutputPath"] = trace;
    using (var process = Process.Start(start)!)
        process.WaitForExit();

    var profile = new Profile(ProfileFile, game);
    var known = profile.Count;
    profile.Add(new Recording(trace));
    profile.Save();
    Console.WriteLine($"{ProfileFile}: {profile.Count} methods, {profile.Count - known} of them new");
    return 0;
}
finally
{
    File.Delete(trace);
}
