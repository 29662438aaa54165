/*
 * Builds small levels by name, so that a test can ask for one mechanic or a mix of them. Each
 * entry of the dictionary is an action that fills an empty FieldBuilder, and Create makes the
 * builder, runs the action and hands out the finished data. Within an action the order of calls
 * matters where one object refers to another by ID, since the other has to exist first. In all
 * these levels each colour has as many blocks as cells, counted over containers, towers,
 * generators and pictures, so that each block has a place to go; a change to one string usually
 * needs a matching change in another.
 */
using System.Numerics;
using Kernel.Conveyor;
using Kernel.Level;
using Kernel.Mechanics.ContainerBlockers;
using Kernel.Mechanics.Curtains;
using Kernel.Mechanics.PairBlockers;
using Kernel.Mechanics.SlidingDoors;

namespace Kernel.Tests.Mechanics;

/// <summary>Small winnable levels, one for each block and field mechanic and for their combinations.</summary>
static class FieldLevels
{
    /// <summary>
    /// Shared by towers and the curtain that hangs over one of them, so that both lie at exactly
    /// the same place.
    /// </summary>
    static readonly Vector2 Below = new(3.6f, -4.9f);

    /// <summary>
    /// Spaces separate cells and slashes separate rows. In "0:1" the cell has colour 0 and the
    /// block in it colour 1, so that block is misplaced, while "0:0" is already in place. A plain
    /// digit is an empty cell in a container but a block in a tower or figure generator. Letters
    /// after the block add mechanics, such as s for a spring, b for a box, p for plague, h for
    /// hidden and m for a mystery.
    /// </summary>
    static readonly Dictionary<string, Action<FieldBuilder>> Builders = new()
    {
        ["springs"] = level =>
        {
            // Stays under the next container until that one is gone. The upper container needs
            // only a 3, which the last container holds in exchange for a 4, so it can be finished
            // without a block from below.
            var below = level.Container("0:1s 0:1s 0:2/0:2s 0:0 0:0");
            var above = level.Container("3:4 3:3");
            above.Position += new Vector3(0, 0, -1);
            above.CoveredIds.Add(below.ID);
            level.Container("1:0 1:0/1:1 1:1", 5.2f);
            level.Container("2:0 2:0s/2:2 2:2", 2, -5.2f);
            level.Container("4:3 4:4", 5.2f, -5.2f);
        },
        ["boxes"] = level =>
        {
            // The first block of each container is not boxed. Taking it opens the box beside it,
            // and taking that one opens the next; with no open block beside a box the chain could
            // not start.
            level.Container("0:1 0:1b 0:2b/0:2b 0:0 0:0");
            level.Container("1:0 1:0b 1:1/1:1 1:1 1:2", 5.2f);
            level.Container("2:1 2:0b 2:0b/2:2 2:2 2:2", 3.6f, -5.2f);
        },
        ["plague"] = level =>
        {
            level.Container("0:1p 0:1 0:2/0:1 0:2 0:2/0:0 0:0 0:0", 2, -2.1f);
            level.Container("1:0 1:0 1:1/1:1 1:1 1:1/1:1 1:1 1:0p", 5.2f, -2.1f);
            level.Container("2:0 2:0 2:0/2:2 2:2 2:2", 3.6f, -5.2f);
        },
        ["painter"] = level =>
        {
            level.Container("0:1h 0:1h 0:0/0:2h 0:0 0:0");
            level.Container("1:0h 1:0h 1:1/1:1 1:1 1:1", 5.2f);
            level.Container("2:0 2:2/2:2 2:2", 3.6f, -5.2f);
            // The colours after the first number are those of the hidden blocks above: two 1s, two
            // 0s and one 2. Change them together.
            level.Painter(20, 1, 0, 2, 1, 0);
        },
        ["bomb"] = level =>
        {
            level.Container("0o:1 0o:1 0o:0o/0o:0o 0o:0o 0o:0o");
            level.Container("1:0! 1:0o 1:1/1:1 1:1 1:1", 5.2f);
        },
        ["fork"] = level =>
        {
            // The fork comes first because the container below is tied to the ID of its first
            // branch.
            var branch = level.Fork();
            level.Container("0:1 0:1/0:1 0:0", 3.2f).AddObservationSegment([branch[0].ID]);
            level.Container("1:0 1:0/1:0 1:1", 5.4f, -5);
        },
        ["tower"] = level =>
        {
            // Nine cells of colour 0, six of 1 and four of 2 stand empty, and the tower's three
            // layers hold just these: six, two and one 0s, three and three 1s, three and one 2s.
            level.Container("0 0 0/0 0 0/0 0 0", 2, -2);
            level.Container("1 1 1/1 1 1", 5.2f);
            level.Container("2 2/2 2", 5.9f, -5);
            level.Tower(new(3, -5), "0 0 1 1/2 0 0 1/2 2 0 0", "1 1 0/2 1 0", "0");
        },
        ["generator"] = level =>
        {
            // The first two queued containers hold each other's blocks, so neither can be
            // completed until both have come out. The third trades a 2 and a 3 with the container
            // that stands outside.
            level.Generator(
                new(1.8f, -5),
                [Direction.Top, Direction.Right],
                "0:1 0:1 0:0/0:0 0:0 0:0",
                "1:0 1:0 1:1/1:1 1:1 1:1",
                "2:3 2:2/2:2 2:2"
            );
            level.Container("3:2 3:3/3:3 3:3", 5.2f);
        },
        ["figure generator"] = level =>
        {
            level.Container("0 0 0/0 0 0");
            level.Container("1 1 1/1 1 1", 5.2f);
            level.Container("2 2 2", 3.6f, -3.3f);
            // The 15 blocks fill the 15 empty cells above: six 0s, six 1s and three 2s.
            level.FigureGenerator(new(4.2f, -5.2f), "0 0 1 2 0/1 0 1 2 0/1 1 0 2 1", activeColumns: 2);
        },
        ["picture"] = level =>
            level.Picture(
                "3:3 0:3 0:3 3:0 0:3 0:3 3:0/0:3 8:0 0:0 0:0 0:8 0:0 0:3/0:3 0:0 0:0 0:0 0:0 0:0 0:3/"
                    + "3:0 0:0 0:0 0:0 0:0 0:0 3:0/3:0 3:0 0:0 0:0 0:0 3:0 3:0/3:3 3:3 3:3 0:0 3:3 3:3 3:3"
            ),
        ["springs everywhere"] = level =>
        {
            // Colour 0 has six cells and colour 1 has six. The 0s come three from the tower and
            // three from the figure generator; the 1s come two from this container and two from
            // each of the others.
            level.Container("0:1 0:1sb 0/0 0 0");
            level.Container("1 1 1/1 1 1", 5.2f);
            level.Tower(new(1.9f, -5), "0s 0s/1 1b", "0");
            level.FigureGenerator(new(5.6f, -5), "0 0s 0b/1 1s _");
        },
        ["hidden block in a box"] = level =>
        {
            level.Container("0:1 0:1hb/0:0 0:0");
            level.Container("1:0 1:0hb/1:1 1:1", 5.2f);
            level.Painter(17, 0, 1);
        },
        ["two painters and a lever"] = level =>
        {
            level.Container("0:1h 0:1h/0:0 0:0");
            level.Container("1:0h 1:0h/1:1 1:1", 5.2f);
            level.Painter(20, 0, 1);
            level.Painter(10, 1, 0);
            level.Lever(3.6f, -5);
        },
        ["fork and a lever"] = level =>
        {
            // The lambda reads the dictionary that is still being built around it. This works
            // because it runs only in Create, after the field has been assigned; the exclamation
            // mark just quiets the compiler.
            Builders!["fork"](level);
            level.Lever(2.4f, -5);
        },
        ["plague on a tower"] = level =>
        {
            level.Container("0 0 0/0 0 0");
            level.Container("1 1 1/1 1 1", 5.2f);
            level.Tower(Below, "0p 0 1 1/1 0 0 1", "1 0 1p 0");
        },
        ["tower on a generator's area"] = level =>
        {
            level.Container("0 0/0 0", 5.2f);
            // The tower's ID goes into the spawn area below, which keeps the generator from
            // spawning until the tower is gone. The tower's only 1 has to wait on the conveyor for
            // the container that spawns then.
            var tower = level.Tower(new(4.4f, -5), "0 0/1 0", "0");
            level
                .Generator(new(1.8f, -5), [Direction.Right], "1 1:1/1:1 1:1")
                .SpawnAreas[0]
                .OverlappedIds.Add(tower.ID);
        },
        ["plague over a mystery"] = level =>
        {
            level.Container("0:1 0:1mp/0:0 0:0");
            level.Container("1:0 1:0/1:1 1:1", 5.2f);
        },
        ["uncovered mysteries"] = level =>
        {
            level.Container("0:1m 0:0/0:0 0:0", 5.2f);
            level.Container("3:2 3:3", 5.2f, -3.2f);
            level.Generator(new(1.8f, -5), [Direction.Top], "2:3 2:2/2:2 2:2", "1:0m 1:1/1:1 1:1");
        },
        ["tower under a curtain"] = level =>
        {
            level.Container("0:1 0:0/0:0 0:0");
            level.Container("1:0 1 1/1 1 1", 5.2f);
            // The tower's five 1s and the one in the first container fill the six cells of colour
            // 1. The curtain's target, four of colour 0, equals the cells of the first container,
            // which can be completed without the tower.
            level.Tower(Below, "1 1s/1 1", "1");
            level
                .Add(
                    new CurtainData
                    {
                        Position = Below,
                        Size = new(2.2f, 2),
                        Layer = 1,
                    }
                )
                .Targets.Add(new() { Color = 0, Count = 4 });
        },
        ["generator with ice, a door and a bomb"] = level =>
        {
            level.Container("3:4 3:3", 5.2f);
            level.Container("4:3 4:4", 5.2f, -3.2f);
            // The queue is kept so that blockers can be put on containers that have not spawned
            // yet. The two 5s needed by the container outside sit in the second and third of them,
            // so it cannot be completed before the third is out.
            var queue = level
                .Generator(
                    new(1.8f, -5),
                    [Direction.Top],
                    "0:1 0:0 0:0/0:0 0:0 0:0",
                    "1:5 1:1/1:1 1:1",
                    "2o:2o 2o:2!/2o:2o 2o:5"
                )
                .Containers;
            level.Container("5:0 5:5 5:2o", 5, -5.2f);
            level.Put(
                new ContainerBlockerData
                {
                    Skin = ContainerBlockerSkin.Ice,
                    Durability = 1,
                    Size = new(3, 2, 1),
                },
                queue[0]
            );
            level.Put(new SlidingDoorData { Buttons = 1 }, queue[1]);
            // Puts a button on each conveyor slot, for the sliding door above.
            for (var slot = 0; slot < level.Data.AmountSlots; slot++)
                level.Put(new ConveyorSlotButtonData(), slot);
        },
        ["keys in a tower and a figure generator"] = level =>
        {
            level.Container("0 0/0 0");
            // The padlock's count of 2 matches the two keys placed at the end of this level, one
            // in the tower and one in the figure generator.
            level.Level.Padlock(level.Container("1 1 1/1 1 1:0", 5.2f), 2);
            level.Tower(new(1.9f, -5), "0 1/1 1", "0");
            level.FigureGenerator(new(5.6f, -5), "0 1/1 1");
            foreach (var slotId in (int[])[level.Data.TowerSlots[0].ID, level.Data.FigureGeneratorSlots[0].ID])
                level.Put(new ContainerPairKeyData { Skin = ContainerPairBlockerSkin.KeyLock }, slotId);
        },
        ["half locker over a bomb"] = level =>
        {
            level.Container("0o:1 0o:1 0o:0o/0o:0o 0o:0o 0o:0o");
            level.Level.HalfLocker(level.Container("1:0o 1:1 1:0!/1:1 1:1 1:1", 5.2f), 2, 5);
        },
        ["mysteries in a tower and a figure generator"] = level =>
        {
            level.Container("0 0 0/0 0 0");
            level.Container("1 1 1/1 1 1", 5.2f);
            // With the figure generator's two 0s and two 1s, the tower's four of each fill the six
            // cells of either colour.
            level.Tower(new(1.9f, -5), "0m 1m 0m/1m 0m 1m", "0 1");
            level.FigureGenerator(new(5.6f, -5), "0 1m/1 0m");
        },
        ["hidden mystery"] = level =>
        {
            level.Container("0:1 0:0/0:0 0:0");
            level.Container("2:3 2:2", 2, -5.2f);
            level.Container("3:2 3:3", 5.2f, -5.2f);
            level.Level.Blocker(level.Container("1:0hm 1:1/1:1 1:1", 5.2f), 1);
            level.Painter(10, 0);
        },
        ["generator over a curtain"] = level =>
        {
            // The curtain is created before the generator, whose spawn area needs its ID.
            var curtain = level.Level.Curtain([level.Container("2:3 2:2/2:2 2:2", 4.3f, -5.2f)], (-1, 2));
            level.Level.Blocker(level.Container("6:7 7:6", 5.8f, -3.3f), 4);
            level.Container("0:1 0:0/0:0 0:0");
            level.Container("3:2 3:3", 5.2f);
            level.Container("5:4 5:5", 3.6f, -3.3f);
            var generator = level.Generator(new(1.8f, -5), [Direction.Right], "1:0 1:1/1:1 1:1", "4:4 4:5/4:4 4:4");
            generator.Layer = 2;
            // A spawned container lies over the curtain and also over what the curtain covers, so
            // both go into the list.
            generator.SpawnAreas[0].CoveredIds.AddRange([curtain.ID, .. curtain.CoveredIds]);
        },
        ["generator over a container"] = level =>
        {
            // Keep this container the first one: the test of locking expects its cells, 3 2 2 2,
            // at the start of the description.
            var below = level.Container("2:3 2:2/2:2 2:2", 4.3f, -5.2f);
            level.Container("0:1 0:0/0:0 0:0");
            level.Container("3:2 3:3", 5.2f);
            var generator = level.Generator(
                new(1.8f, -5),
                [Direction.Right],
                "1:0 1:1/1:1 1:1",
                "4:4 4:5 4:4/4:4 4:4 4:4"
            );
            level.Container("5:4 5:5", 3.6f, -3.3f);
            generator.Layer = 1;
            // Without this entry a spawned container would leave the one below it free to tap.
            generator.SpawnAreas[0].CoveredIds.Add(below.ID);
        },
    };

    /// <summary>
    /// Each of these names is valid for Create.
    /// </summary>
    public static IEnumerable<string> Names => Builders.Keys;

    /// <summary>
    /// Builds the level anew on each call, so a caller may change the data without affecting
    /// others. An unknown name throws a KeyNotFoundException.
    /// </summary>
    public static LevelData Create(string name)
    {
        var level = new FieldBuilder();
        Builders[name](level);
        return level.Data;
    }
}
