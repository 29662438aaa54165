using Kernel.Containers;
using Kernel.Level;
using Kernel.Mechanics.ContainerBlockers;
using Kernel.Tests.Level;

namespace Kernel.Tests.Mechanics;

/// <summary>
/// Small levels of the container mechanics, for tests and scenes. Each has four containers: A and B hold each other's
/// blocks, and so do C and D. Tapping misplaced blocks in reading order wins all of them.
/// </summary>
sealed class ContainerLevels
{
    static readonly Dictionary<string, Action<ContainerLevels>> Dressings = new()
    {
        ["ice"] = s =>
        {
            s.Level.Blocker(s.C, 2);
            s.Level.Blocker(s.D, 1);
        },
        ["straps"] = s =>
        {
            s.Level.Blocker(s.C, 2, ContainerBlockerSkin.Black);
            s.Level.Blocker(s.D, 1, ContainerBlockerSkin.Black);
        },
        ["padlock"] = s =>
        {
            s.Level.Padlock(s.C, 2);
            s.Level.Key(s.A, 0);
            s.Level.Key(s.B, 4);
        },
        ["cords"] = s =>
        {
            s.Level.Cords(s.D, 8, 5);
            s.Level.Scissors(s.A, 1, 5);
            s.Level.Scissors(s.C, 3, 8);
        },
        ["ropes"] = s => s.Level.Rope(s.A, s.C, s.D),
        ["flipping"] = s => s.Level.Flipping(s.A, s.C),
        ["lid"] = s => s.Level.Lid(s.C, s.A, s.B),
        ["half locker"] = s =>
        {
            s.Level.HalfLocker(s.A, 3, 5);
            s.Level.HalfLocker(s.D, 1, 4);
        },
        ["door"] = s => s.Level.Door(s.D, 3),
        ["curtain"] = s => s.Level.Curtain([s.C, s.D], (0, 4), (-1, 8)),
        ["fog"] = s => s.Fog(),
        ["mystery"] = s =>
        {
            s.Level.Stack(s.A, s.C);
            s.Level.Mystery(s.C, 0, 1, 3, 4);
        },
        ["ropes on a flipping pair"] = s =>
        {
            s.Level.Flipping(s.A, s.C);
            s.Level.Rope(s.A, s.B);
        },
        ["flipping pair and curtain in fog"] = s =>
        {
            s.Level.Flipping(s.C, s.Add(4, 5, 2));
            s.Level.Curtain([s.Add(5, 4, 1)], (3, 4)).Layer = 0;
            s.Fog();
        },
        ["padlock under a curtain"] = s =>
        {
            s.Level.Curtain([s.C], (0, 6));
            s.Level.Padlock(s.C, 3);
            s.Level.Key(s.A, 0);
            s.Level.Key(s.A, 2);
            s.Level.Key(s.B, 0);
        },
        ["ice under a lid"] = s =>
        {
            s.Level.Lid(s.C, s.A);
            s.Level.Blocker(s.C, 1);
        },
        ["door on a flipping pair"] = s =>
        {
            s.Level.Flipping(s.A, s.C);
            s.Level.Door(s.C, 2);
        },
        ["mysteries"] = s =>
        {
            s.Level.Blocker(s.C, 1);
            s.Level.Mystery(s.C, 0, 3);
            s.Level.Lid(s.D, s.B);
            s.Level.Mystery(s.D, 1, 4);
        },
        ["mysteries behind locks"] = s =>
        {
            s.Level.Padlock(s.C, 1);
            s.Level.Key(s.A, 0);
            s.Level.Mystery(s.C, 0, 3);
            s.Level.Cords(s.D, 5);
            s.Level.Scissors(s.A, 1, 5);
            s.Level.Mystery(s.D, 0, 3);
        },
        ["mysteries behind a flip and a curtain"] = s =>
        {
            s.Level.Flipping(s.A, s.C);
            s.Level.Mystery(s.C, 0, 3);
            s.Level.Curtain([s.D], (1, 2));
            s.Level.Mystery(s.D, 0, 3);
        },
        ["mysteries in fog"] = s =>
        {
            s.Fog();
            s.Level.Mystery(s.C, 0, 3);
            s.Level.Mystery(s.D, 1, 4);
        },
        ["mysteries behind a half locker and a door"] = s =>
        {
            s.Level.HalfLocker(s.A, 3, 5);
            s.Level.Mystery(s.A, 3, 4);
            s.A.Mystery = false;
            s.Level.Door(s.D, 2);
            s.Level.Mystery(s.D, 0, 3);
        },
    };

    public ContainerLevels()
    {
        A = Add(0, 1, 0);
        B = Add(1, 0, 1);
        C = Add(2, 3, 2);
        D = Add(3, 2, 3);
    }

    public static IEnumerable<string> Names => Dressings.Keys;

    public TestLevel Level { get; } = new TestLevel(7, 6, 16).StartAt(14);
    public ContainerData A { get; }
    public ContainerData B { get; }
    public ContainerData C { get; }
    public ContainerData D { get; }

    public static LevelData Create(string name)
    {
        var levels = new ContainerLevels();
        levels.Dress(name);
        return levels.Level.Data;
    }

    public void Dress(string name) => Dressings[name](this);

    /// <summary>Adds a container of 3 by 2 slots whose two left columns hold another color.</summary>
    /// <param name="place">One of four places, in reading order.</param>
    public ContainerData Add(int color, int held, int place)
    {
        int[][] segments =
        [
            [1, 2, 20],
            [4, 5, 7],
            [15, 16, 18],
            [10, 12, 13],
        ];
        var row = $"{color}:{held} {color}:{held} {color}:{color}";
        var container = Level.Container($"{row}/{row}", segments[place]);
        container.Position = new(2.2f + 2.8f * (place % 2), -1.9f - 2.2f * (place / 2), 0);
        return container;
    }

    void Fog()
    {
        A.Position = A.Position with { Z = -1 };
        B.Position = B.Position with { Z = -1 };
        Level.Data.VisibleLayers = 1;
    }
}
