using Kernel.Animations;
using Kernel.Processes;

namespace Kernel.Level;

/// <summary>Changes the level in play.</summary>
public abstract class CoreDataProcess : DataProcess
{
    protected LevelModel LevelModel => DataContext.Level;
}

public static class LevelContext
{
    extension(IGraphDataContext context)
    {
        /// <summary>The data that all moves of the game are about.</summary>
        public LevelModel Level => (LevelModel)context;
    }
}
