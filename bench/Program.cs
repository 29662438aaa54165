using BenchmarkDotNet.Running;

switch (args)
{
    case ["figures"]:
        return Figures.Run();
    case ["busy"]:
        return BusyLevel.Run();
}
BenchmarkSwitcher.FromAssembly(typeof(BusyLevel).Assembly).Run(args);
return 0;
