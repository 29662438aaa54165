using Kernel.Blocks;
using Kernel.Mechanics.Curtains;

namespace Levels.Making.Ingredients;

/// <summary>Hangs a curtain over a container. Its targets are the blocks of containers that leave earlier.</summary>
sealed class Curtain : Ingredient
{
    const int MaxTargets = 2;

    public override void Prepare(Draft draft) => draft.PostponeOne(MaxTargets);

    public override bool Dress(Dressing dressing)
    {
        foreach (var container in dressing.Undressed().Where(container => container.Opens < 0))
        {
            var rect = container.Rect;
            var curtain = new CurtainData
            {
                Position = rect.Center,
                Size = new(rect.Width + 2 * CurtainModel.CURTAIN_SIDE_OFFSET, rect.Height),
                Layer = 1 - (int)container.Record.Position.Z,
            };
            var capacity = new SignboardLayout(curtain.Size, MaxTargets).Capacity;
            var packed = dressing
                .Containers.Where(other => !other.IsCrate && other.Removed < container.FirstUse)
                .OrderByDescending(other => other.Removed)
                .SelectMany(other => other.Slots)
                .CountBy(slot => new BlockKey(slot.Color, slot.Shape));
            foreach (var (kind, count) in packed.Take(Math.Min(capacity, MaxTargets)))
                curtain.Targets.Add(
                    new()
                    {
                        Color = kind.Color,
                        Shape = kind.Shape,
                        Count = count,
                    }
                );
            if (curtain.Targets.Count == 0)
                continue;

            curtain.ID = dressing.Level.GetNextInstanceId();
            curtain.CoveredIds.AddRange([container.Record.ID, .. container.Record.CoveredIds]);
            dressing.Level.Curtains.Add(curtain);
            container.IsDressed = true;
            container.IsLocked = true;
            return true;
        }
        return false;
    }
}
