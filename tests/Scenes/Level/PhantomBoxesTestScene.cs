using Kernel.Level;
using Kernel.Tests.Level;

namespace Scenes.Level;

public sealed class PhantomBoxesTestScene : LevelTestScene
{
    public override string About => "a phantom box accepts no blocks and leaves when it is empty";

    protected override LevelData Level
    {
        get
        {
            var level = new TestLevel(7, 6, 12).StartAt(14);
            level.Container("0:1 0:0/0:0 0:1", 2, 3, 4).Position = new(5, -2.2f, 0);
            level.Container("1:0 1:0/1:2 1:1", 7, 8, 9).Position = new(5, -4.2f, 0);
            var crate = level.Container("2:1 2:2", 15, 16, 17);
            level.Container("2:0 2:2", 18, 19, 20).Position = new(2.2f, -4.2f, 0);
            crate.Position = new(2.2f, -2.2f, 0);
            level.Data.PhantomBoxes.Add(new() { ID = level.Data.GetNextInstanceId(), OwnerID = crate.ID });
            return level.Data;
        }
    }
}
