using Kernel.Level;

namespace Kernel.Mechanics.PairBlockers;

/// <summary>The state of the pair blocker mechanic in one attempt.</summary>
sealed class PairBlockerState
{
    public ContainerPairBlockersQueueModel? Queue { get; set; }
    public List<ContainerPairBlockerModel> RemovedBlockers { get; } = [];
}

public static class PairBlockerExtensions
{
    extension(LevelModel level)
    {
        /// <summary>The queue of waiting keys, or <c>null</c> in a level without keys.</summary>
        public ContainerPairBlockersQueueModel? PairBlockersQueueModel => level.GetState<PairBlockerState>().Queue;

        /// <summary>The blockers that left with their containers and whose keys have not been removed yet.</summary>
        public List<ContainerPairBlockerModel> RemovedPairBlocker => level.GetState<PairBlockerState>().RemovedBlockers;
    }
}
