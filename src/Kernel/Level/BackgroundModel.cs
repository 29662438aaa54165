using Kernel.Processes;

namespace Kernel.Level;

/// <summary>The tinted backdrop of hard levels.</summary>
public sealed class BackgroundModel : ObjectModel
{
    public override int ID => -1;
    public override LevelObjectType ObjectType => LevelObjectType.ImageDecor;
}
