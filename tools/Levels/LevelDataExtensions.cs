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

        /// <summary>Sets the number of conveyor slots, and the speed that suits it.</summary>
        public void SetSlots(int count)
        {
            level.AmountSlots = count;
            level.SetConveyorSpeed();
        }

        public void SetConveyorSpeed() =>
            level.ConveyorSpeed = MathF.Round(
                level.ConveyorSegments.Count / Math.Min(LapSeconds, level.AmountSlots * MaxSlotSeconds),
                1
            );
    }
}
