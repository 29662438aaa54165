using Kernel.Conveyor;
using Kernel.Level;

namespace Levels;

static class LevelDataExtensions
{
    extension(LevelData level)
    {
        public bool HasFork => level.ConveyorSegments.Exists(segment => segment.Type == SegmentType.TShape);
    }
}
