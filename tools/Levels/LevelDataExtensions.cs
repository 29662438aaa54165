using Kernel.Blocks;
using Kernel.Containers;
using Kernel.Conveyor;
using Kernel.Level;

namespace Levels;

static class LevelDataExtensions
{
    /// <summary>
    /// The seconds that the conveyor of every shipped level takes for a lap, and those from one slot to the next. A conveyor
    /// with few slots runs faster, so that blocks do not wait long for one.
    /// </summary>
    const float LapSeconds = 4.5f,
        MaxSlotSeconds = 0.65f;

    extension(LevelData level)
    {
        public bool HasFork => level.ConveyorSegments.Exists(segment => segment.Type == SegmentType.TShape);

        /// <summary>Sets the number of conveyor slots, the speed that suits it, and a button on each if there are doors.</summary>
        public void SetSlots(int count)
        {
            level.AmountSlots = count;
            level.SetConveyorSpeed();
            level.ConveyorButtons.Clear();
            if (level.SlidingDoors.Count > 0)
                for (var i = 0; i < count; i++)
                    level.ConveyorButtons.Add(new() { ID = level.GetNextInstanceId(), OwnerID = i });
        }

        public void SetConveyorSpeed() =>
            level.ConveyorSpeed = MathF.Round(
                level.ConveyorSegments.Count / Math.Min(LapSeconds, level.AmountSlots * MaxSlotSeconds),
                1
            );

        /// <summary>Adds an object with a new id.</summary>
        public T Add<T>(T record)
            where T : ObjectData
        {
            record.ID = level.GetNextInstanceId();
            level.AddObject(record);
            return record;
        }

        /// <summary>Adds a feature to an object, with a new id.</summary>
        public T Attach<T>(ObjectData owner, T feature)
            where T : FeatureOwnerData
        {
            feature.ID = level.GetNextInstanceId();
            feature.OwnerID = owner.ID;
            level.AddFeature(feature);
            return feature;
        }

        public ContainerData ContainerOf(ContainerSlotData slot) =>
            level.CellBlocks.Single(container => container.ID == slot.OwnerID);

        public void AddBlock(ObjectData slot, BlockKey kind) =>
            level.Attach(slot, new BlockColorData { Color = kind.Color, Shape = kind.Shape });

        /// <summary>Returns the plain block that a slot starts with, or <c>null</c>.</summary>
        public BlockColorData? BlockIn(ContainerSlotData slot) =>
            level.BlockColors.Find(block => block.OwnerID == slot.ID);

        /// <summary>Removes a slot's plain block from the level, to be nested in another record.</summary>
        public BlockColorData TakeBlock(ContainerSlotData slot)
        {
            var block = level.BlockIn(slot)!;
            level.BlockColors.Remove(block);
            return block;
        }

        /// <summary>Replaces special blocks by the plain ones inside them. Returns whether there were any.</summary>
        public bool Unpack<T>(List<T> records, Func<T, BlockColorData?> blockOf, Predicate<T>? isMeant = null)
            where T : FeatureOwnerData
        {
            var packed = records.FindAll(isMeant ?? (_ => true));
            foreach (var record in packed)
                if (blockOf(record) is { } block)
                {
                    block.ID = level.GetNextInstanceId();
                    block.OwnerID = record.OwnerID;
                    level.BlockColors.Add(block);
                }
            return records.RemoveAll(packed.Contains) > 0;
        }
    }
}
