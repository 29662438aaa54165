using BenchmarkDotNet.Running;

if (args is ["busy"]) return BusyLevel.Run();
BenchmarkSwitcher.FromAssembly(typeof(BusyLevel).Assembly).Run(args);
return 0;
