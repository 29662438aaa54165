using Bench.Figures;
using BenchmarkDotNet.Running;

if (args is ["figures", .. var names])
    return FigureRunner.Run(names);
BenchmarkSwitcher.FromAssembly(typeof(Figure).Assembly).Run(args);
return 0;
