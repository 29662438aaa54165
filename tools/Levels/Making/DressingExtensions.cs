using Kernel.Blocks;
using Kernel.Containers;
using Kernel.Level;

namespace Levels.Making;

/// <summary>What the ingredients that move or replace blocks ask of a <see cref="Dressing"/>.</summary>
static class DressingExtensions
{
    extension(Dressing dressing)
    {
        /// <summary>The steps that take only plain blocks from the slots in which those started.</summary>
        public IEnumerable<SolutionStep> PlainSteps =>
            dressing.Steps.Where(step =>
                step.Taken.All(slot => dressing.FirstTaken(slot) == step.Index && dressing.IsPlain(slot))
            );

        /// <summary>The plain steps whose blocks could as well start outside their container.</summary>
        public IEnumerable<SolutionStep> MovableSteps(int maxBlocks) =>
            dressing.PlainSteps.Where(step =>
                step.Taken.Count <= maxBlocks
                && dressing.ContainerOf(step.Taken[0]) is { IsCrate: false, IsDressed: false }
            );

        /// <summary>Returns whether a slot starts with an ordinary block and nothing else.</summary>
        public bool IsPlain(ContainerSlotData slot) =>
            dressing.Level.BlockIn(slot) is { Spring: false }
            && dressing.Level.GetAllFeatures().OfType<FeatureOwnerData>().Count(feature => feature.OwnerID == slot.ID)
                == 1;

        public BlockKey KindOf(SolutionStep step) =>
            dressing.Level.BlockIn(step.Taken[0]) is { } block ? new(block.Color, block.Shape) : default;

        /// <summary>Returns the slots that share a side with a slot.</summary>
        public IEnumerable<ContainerSlotData> Beside(ContainerSlotData slot)
        {
            var container = dressing.ContainerOf(slot);
            var columns = container.Record.Size.X;
            var positions = container
                .Slots.Index()
                .ToDictionary(
                    entry => entry.Item,
                    entry => new Vector2Int(entry.Index % columns, entry.Index / columns)
                );
            return container.Slots.Where(other => positions[slot].GetNeighbor().Contains(positions[other]));
        }

        /// <summary>Moves the blocks of a step into other cells.</summary>
        public void Move(SolutionStep step, IReadOnlyList<ObjectData> cells)
        {
            foreach (var (slot, cell) in step.Taken.Zip(cells))
                dressing.Level.BlockIn(slot)!.OwnerID = cell.ID;
        }
    }
}
