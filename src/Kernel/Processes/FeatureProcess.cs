using Kernel.Animations;

namespace Kernel.Processes;

/// <summary>One change of the level and what shows it.</summary>
public sealed record FeatureProcess(FeatureProcessType Type, DataProcess Data, ViewProcess? View)
{
    internal void Process(in ProcessingContext context, GraphAnimationBuilder? animations)
    {
        Data.Process(context);
        if (View == null || animations == null) return;
        try { View.Process(animations, Data); }
        catch (Exception e) { LogUnseen(e); }
    }

    internal void Reverse(in ProcessingContext context, GraphAnimationBuilder? animations)
    {
        Data.Reverse(context);
        if (View == null || animations == null) return;
        try { View.Reverse(animations, Data); }
        catch (Exception e) { LogUnseen(e); }
    }

    /// <summary>What cannot be shown has happened all the same: the move goes on.</summary>
    void LogUnseen(Exception e) => Log.Error($"[FeatureProcessor] {View!.GetType().Name}: {e.Message}", e);
}
