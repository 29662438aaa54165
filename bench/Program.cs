using Bench.Figures;
using BenchmarkDotNet.Configs;
using BenchmarkDotNet.Jobs;
using BenchmarkDotNet.Running;
using BenchmarkDotNet.Toolchains.InProcess.NoEmit;

if (args is ["figures", .. var names])
    return FigureRunner.Run(names);

// In this process, the benchmarks run with the game's libraries and runtime settings, and nothing has to be built.
var inProcess = Job.Default.WithToolchain(InProcessNoEmitToolchain.Instance).AsMutator();
var summaries = BenchmarkSwitcher
    .FromAssembly(typeof(Figure).Assembly)
    .Run(args, DefaultConfig.Instance.AddJob(inProcess))
    .ToList();
var hasMeasured = summaries.Count > 0 && summaries.TrueForAll(summary => summary.Reports.All(report => report.Success));
return hasMeasured || args.Intersect(["--help", "--list", "--info", "--version"]).Any() ? 0 : 1;
