using Kernel.Blocks;
using Kernel.Containers;
using Kernel.Level;
using Kernel.Mechanics.Curtains;
using Levels.Ideas;

namespace Levels.Making.Ingredients;

/// <summary>Hangs a curtain over a container. Its targets are the blocks of containers that leave earlier.</summary>
/// <remarks>In a sketch, "curtain r 6" waits for six red blocks.</remarks>
sealed class Curtain() : Ingredient("curtain", Effect.Closes), IGate
{
    const int MaxTargets = 2;

    public override Predicate<LevelData> Removal => level => Clear(level.Curtains);

    public override void Prepare(Draft draft) => draft.PostponeOne(MaxTargets);

    public override bool Dress(Dressing dressing)
    {
        foreach (var container in dressing.Undressed().Where(container => container.Opens < 0))
        {
            var curtain = For(container.Record);
            var capacity = new SignboardLayout(curtain.Size, MaxTargets).Capacity;
            var packed = dressing
                .Containers.Where(other => !other.IsCrate && other.Removed < container.FirstUse)
                .OrderByDescending(other => other.Removed)
                .SelectMany(other => other.Slots)
                .CountBy(slot => new BlockKey(slot.Color, slot.Shape));
            foreach (var (kind, count) in packed.Take(Math.Min(capacity, MaxTargets)))
                AddTarget(curtain, kind, count);
            if (curtain.Targets.Count == 0)
                continue;

            dressing.Level.Add(curtain);
            container.IsLocked = true;
            return true;
        }
        return false;
    }

    public override bool Dress(SketchDressing dressing) =>
        dressing.Free is [var below, var other, ..] && below.Add(new(Name, $"{other.Wants[0]} {other.Wants.Length}"));

    /// <summary>A curtain waits for blocks of a color, and a crate has none.</summary>
    public bool CanWaitFor(SketchContainer last) => !last.IsCrate;

    /// <summary>A block counts for one curtain only.</summary>
    public SketchFeature WaitFor(SketchContainer last, int before, int closed) =>
        new(Name, $"{last.Wants[0]} {Math.Max(1, last.Wants.Length / closed)}");

    public override void Write(SketchWriter writer, ContainerData container, string value)
    {
        var curtain = For(container);
        AddTarget(curtain, writer.KindOf(value[0]), int.Parse(value[2..]));
        writer.Level.Add(curtain);
    }

    static CurtainData For(ContainerData container)
    {
        var rect = new ContainerModel(container).CreateRect2D(local: false);
        return new()
        {
            Position = rect.Center,
            Size = new(rect.Width + 2 * CurtainModel.CURTAIN_SIDE_OFFSET, rect.Height),
            Layer = 1 - (int)container.Position.Z,
        };
    }

    static void AddTarget(CurtainData curtain, BlockKey kind, int count) =>
        curtain.Targets.Add(
            new()
            {
                Color = kind.Color,
                Shape = kind.Shape,
                Count = count,
            }
        );
}
