using Kernel.Animations;
using Kernel.Processes;

namespace Kernel.Level;

/// <summary>Base class of data processes that change the <see cref="Level.LevelModel"/>.</summary>
internal abstract class CoreDataProcess : DataProcess
{
    protected LevelModel LevelModel => DataContext.Level;
}

static class LevelContext
{
    extension(IGraphDataContext context)
    {
        /// <summary>The context as a <see cref="LevelModel"/>.</summary>
        public LevelModel Level => (LevelModel)context;
    }
}
