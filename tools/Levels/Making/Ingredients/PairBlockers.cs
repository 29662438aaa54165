using Kernel.Art;
using Kernel.Containers;
using Kernel.Level;
using Kernel.Mechanics.PairBlockers;
using Levels.Ideas;

namespace Levels.Making.Ingredients;

/// <summary>Locks one container, and puts its keys or scissors on blocks that leave other containers earlier.</summary>
/// <remarks>In a sketch, "padlock 2" needs two keys, and "cords 37" a "scissors 3" and a "scissors 7".</remarks>
sealed class PairBlockers(string name, string partName, ContainerPairBlockerSkin skin) : Ingredient(name, Effect.Closes)
{
    const int MaxKeys = 3;

    readonly bool _hasColors = skin == ContainerPairBlockerSkin.CutRope;

    public override string PartName => partName;

    public override Predicate<LevelData> Removal =>
        level =>
        {
            level.ContainerPairKeys.RemoveAll(key => key.Skin == skin);
            return level.ContainerPairBlockers.RemoveAll(blocker => blocker.Skin == skin) > 0;
        };

    public override bool Dress(Dressing dressing)
    {
        foreach (var container in dressing.Undressed())
        {
            // One key per tap, the latest taps first, so that the lock holds as long as possible.
            var steps = dressing.Steps.Take(container.FirstUse).Reverse();
            var slots = steps
                .Select(step => FindKeySlot(dressing, step))
                .OfType<ContainerSlotData>()
                .Take(dressing.Rng.Next(2, MaxKeys + 1))
                .ToList();
            if (slots.Count < 2 || dressing.FirstTaken(slots[0]) <= container.Opens)
                continue;

            var colors = PickColors(dressing.Shuffled, slots.Count);
            Lock(dressing.Level, container.Record, colors);
            foreach (var (slot, color) in slots.Zip(colors))
                Write(dressing.Level, slot, $"{color}");
            container.IsLocked = true;
            return true;
        }
        return false;
    }

    public override bool Dress(SketchDressing dressing)
    {
        var count = dressing.Random.Next(1, MaxKeys);
        if (dressing.Free is not [var locked, ..])
            return false;
        var groups = dressing.Plain.Where(other => other != locked).SelectMany(dressing.GroupsOf).Take(count).ToList();
        var colors = PickColors(dressing.Shuffled, groups.Count);
        foreach (var ((owner, cells), color) in groups.Zip(colors))
            owner.Features.Add(new(partName, [cells[dressing.Random.Next(cells.Count)]], _hasColors ? $"{color}" : ""));
        locked.Features.Add(new(Name, _hasColors ? string.Concat(colors) : groups.Count));
        return groups.Count > 0;
    }

    public override void Write(SketchWriter writer, ContainerData container, string value) =>
        Lock(
            writer.Level,
            container,
            _hasColors ? value.Select(digit => digit - '0') : Enumerable.Repeat(0, int.Parse(value))
        );

    public override void Write(LevelData level, ContainerSlotData slot, string value) =>
        level.Attach(slot, new ContainerPairKeyData { Skin = skin, Color = _hasColors ? int.Parse(value) : 0 });

    /// <summary>Only cords have colors. Each has another one.</summary>
    List<int> PickColors(Func<IEnumerable<int>, List<int>> shuffle, int count)
    {
        var colors = shuffle(Enumerable.Range(0, BlockColorPalette.All.Length)).Take(count);
        return [.. colors.Select(color => _hasColors ? color : 0)];
    }

    void Lock(LevelData level, ContainerData container, IEnumerable<int> colors) =>
        level.Attach(container, new ContainerPairBlockerData { Skin = skin }).Colors.AddRange(colors);

    static ContainerSlotData? FindKeySlot(Dressing dressing, SolutionStep step) =>
        dressing
            .Shuffled(step.Taken)
            .Find(slot =>
                dressing.FirstTaken(slot) == step.Index
                && dressing.Level.BlockIn(slot) != null
                && !dressing.Level.ContainerPairKeys.Exists(key => key.OwnerID == slot.ID)
            );
}
