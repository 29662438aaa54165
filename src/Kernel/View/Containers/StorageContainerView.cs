using Kernel.Containers;

namespace Kernel.View;

/// <summary>Carries the spare containers, below the tray in which blocks wait for the conveyor.</summary>
public sealed class StorageContainerView : LevelObjectView<StorageContainerModel>, IAttachable
{
    const float BelowItsPlace = 0.9f;

    public void Attach(Animations.GraphObjectView view) => Hang(view, Object);

    protected override void OnInitialize() =>
        Object.Position = Model.Position with { Y = Model.Position.Y - BelowItsPlace };
}
