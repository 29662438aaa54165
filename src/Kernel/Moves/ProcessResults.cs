using Kernel.Containers;
using Kernel.Level;
using Kernel.Processes;

namespace Kernel.Moves;

/// <summary>The result of a tap, whichever kind of grid it took blocks from.</summary>
internal interface IExtractProcess
{
    /// <summary>The cells that the blocks left, starting with the tapped one.</summary>
    IReadOnlyList<ISlot> ExtractedSlots { get; }
}

/// <summary>The result of a process that places new containers over other objects.</summary>
internal interface ICoveringProcess
{
    /// <summary>The objects that are covered now and were not before.</summary>
    IReadOnlyCollection<IOverlapping> CoveredModels { get; }

    /// <summary>Whether each newly covered container was hidden before, by id.</summary>
    IReadOnlyDictionary<int, bool> PrevCoveredContainersStates { get; }
}

/// <summary>The result of a process that makes single cells reachable, such as those of a tower.</summary>
internal interface ISlotFreeingProcess
{
    IEnumerable<ISlot> FreedSlots { get; }
}

/// <summary>The move of the booster that fills one container.</summary>
internal interface IAutoFillProcess
{
    ContainerModel ContainerModel { get; }
}

/// <summary>Finds the results of earlier processes in the current pass. Each is <c>null</c> if none ran.</summary>
static class ProcessResults
{
    extension(ProcessingContext context)
    {
        public IExtractProcess? Extraction => context.Get<IExtractProcess>(FeatureProcessType.Extract);

        public RemoveContainerDataProcess? ContainerRemoval =>
            context.Get<RemoveContainerDataProcess>(FeatureProcessType.RemoveContainer);

        public UncoverDataProcess? CurtainRemoval => context.Get<UncoverDataProcess>(FeatureProcessType.RemoveCurtain);

        public ICoveringProcess? Covering => context.Get<ICoveringProcess>(FeatureProcessType.Generator);

        public IAutoFillProcess? AutoFill => context.Get<IAutoFillProcess>(FeatureProcessType.TrickAutoFill);

        public bool HasRemoval =>
            context.Has(FeatureProcessType.RemoveContainer) || context.Has(FeatureProcessType.RemoveCurtain);

        /// <summary>The container removal, then the curtain removal, as far as they ran.</summary>
        public IEnumerable<UncoverDataProcess> Removals =>
            new[] { context.ContainerRemoval, context.CurtainRemoval }.OfType<UncoverDataProcess>();
    }
}
