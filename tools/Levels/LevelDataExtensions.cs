using Kernel.Conveyor;
using Kernel.Level;

namespace Levels;

static class LevelDataExtensions
{
    /// <summary>The seconds that the conveyor of every shipped level takes for a lap.</summary>
    const float LapSeconds = 4.5f;

    extension(LevelData level)
    {
        public bool HasFork => level.ConveyorSegments.Exists(segment => segment.Type == SegmentType.TShape);

        public void SetConveyorSpeed() =>
            level.ConveyorSpeed = MathF.Round(level.ConveyorSegments.Count / LapSeconds, 1);
    }
}
