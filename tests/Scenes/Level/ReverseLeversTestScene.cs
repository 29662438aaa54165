/*
 * Builds a level of two containers and a conveyor reverser, clicks the lever once the level has
 * run for a while, and takes the picture after as long a wait again.
 */
using Engine.Testing;
using Kernel.Level;
using Kernel.Mechanics.ReverseLevers;
using Kernel.Tests.Level;

namespace Scenes.Level;

public sealed class ReverseLeversTestScene : LevelTestScene
{
    public override string About => "a lever reverses the conveyor";

    protected override LevelData Level
    {
        get
        {
            var level = new TestLevel(6, 6, 12).StartAt(12);
            level.Container("0:1 0:0/0:0 0:1", 2, 3, 4).Position = new(4, -2, 0);
            level.Container("1:0 1:0/1:1 1:1", 7, 8, 9).Position = new(4, -4, 0);
            // Added after the containers, so its ID is drawn when theirs are already taken.
            level.Data.Reverser = new() { ID = level.Data.GetNextInstanceId(), Position = new(2, -3) };
            return level.Data;
        }
    }

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        host.Step(120);
        Click<ConveyorReverseModel>(host);
        host.Step(120);
        shoot("");
    }
}
