using BenchmarkDotNet.Attributes;
using Kernel.Animations;
using Kernel.Processes;

/// <summary>Measures the overhead of a move when ten mechanics decline it in each pass.</summary>
[MemoryDiagnoser]
public class ProcessBench
{
    readonly Request _accepted = new() { IsAccepted = true },
        _declined = new();
    FeatureProcessor _processor = null!;

    [GlobalSetup]
    public void SetUp()
    {
        var factory = new ProcessorFactory();
        factory.Add<Answer>();
        factory.Add<Silent0>();
        factory.Add<Silent1>();
        factory.Add<Silent2>();
        factory.Add<Silent3>();
        factory.Add<Silent4>();
        factory.Add<Silent5>();
        factory.Add<Silent6>();
        factory.Add<Silent7>();
        factory.Add<Silent8>();
        factory.Add<Silent9>();
        _processor = factory.Create(new Nothing());
    }

    [Benchmark]
    public bool Declined() => _processor.Process(_declined);

    [Benchmark]
    public bool Accepted() => _processor.Process(_accepted);

    sealed class Nothing : IGraphDataContext;

    sealed class Request : ILevelObject
    {
        public bool IsAccepted;
        public int ID => -1;
        public LevelObjectType ObjectType => LevelObjectType.Container;
    }

    sealed class Change : DataProcess
    {
        public override void Process(in ProcessingContext context) { }
    }

    [ProcessBuilder(FeatureProcessType.Insert, LevelObjectType.Container)]
    sealed class Answer : FeatureProcessBuilder<Request, Change, NoViewProcess>
    {
        protected override bool PrepareForBuild(Request request) => request.IsAccepted;

        protected override void InitializeData(Change data) { }
    }

    abstract class Silent : FeaturePostProcessBuilder<Change>
    {
        protected override bool PrepareForBuild(in ProcessingContext context) =>
            context.Has(FeatureProcessType.RemoveContainer);

        protected override void InitializeData(Change data) { }
    }

    [PostProcessBuilder(FeatureProcessType.Mystery, Place = 0)]
    sealed class Silent0 : Silent;

    [PostProcessBuilder(FeatureProcessType.Mystery, Place = 1)]
    sealed class Silent1 : Silent;

    [PostProcessBuilder(FeatureProcessType.Mystery, Place = 2)]
    sealed class Silent2 : Silent;

    [PostProcessBuilder(FeatureProcessType.Mystery, Place = 3)]
    sealed class Silent3 : Silent;

    [PostProcessBuilder(FeatureProcessType.Mystery, Place = 4)]
    sealed class Silent4 : Silent;

    [PostProcessBuilder(FeatureProcessType.Mystery, Place = 5)]
    sealed class Silent5 : Silent;

    [PostProcessBuilder(FeatureProcessType.Mystery, Place = 6)]
    sealed class Silent6 : Silent;

    [PostProcessBuilder(FeatureProcessType.Mystery, Place = 7)]
    sealed class Silent7 : Silent;

    [PostProcessBuilder(FeatureProcessType.Mystery, Place = 8)]
    sealed class Silent8 : Silent;

    [PostProcessBuilder(FeatureProcessType.Mystery, Place = 9)]
    sealed class Silent9 : Silent;
}
