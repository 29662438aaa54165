using Kernel.Level;
using Kernel.Processes;

namespace Kernel.Moves;

/// <summary>The level begins: mechanics that have something to do or to show then react to this.</summary>
public sealed class AwakeModel() : MoveRequest(LevelObjectType.Awake);

[ProcessBuilder(FeatureProcessType.Awake, LevelObjectType.Awake)]
public sealed class AwakeProcessBuilder : FeatureProcessBuilder<AwakeModel, AwakeDataProcess, NoViewProcess>
{
    protected override bool PrepareForBuild(AwakeModel request) => true;
    protected override void InitializeData(AwakeDataProcess data) { }
}

public sealed class AwakeDataProcess : CoreDataProcess
{
    public override void Process(in ProcessingContext context) { }
}
