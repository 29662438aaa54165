using Kernel.Animations;

namespace Kernel.Processes;

/// <summary>One change of the level and what shows it.</summary>
public sealed record FeatureProcess(FeatureProcessType Type, DataProcess Data, ViewProcess? View)
{
    internal void Process(in ProcessingContext context, GraphAnimationBuilder? animations)
    {
        Data.Process(context);
        if (View == null || animations == null)
            return;
        try
        {
            View.Process(animations, Data);
        }
        catch (Exception why)
        {
            LogUnseen(why);
        }
    }

    internal void Reverse(in ProcessingContext context, GraphAnimationBuilder? animations)
    {
        Data.Reverse(context);
        if (View == null || animations == null)
            return;
        try
        {
            View.Reverse(animations, Data);
        }
        catch (Exception why)
        {
            LogUnseen(why);
        }
    }

    /// <summary>What cannot be shown has happened all the same: the move goes on.</summary>
    void LogUnseen(Exception why) => Log.Error($"[FeatureProcessor] {View!.GetType().Name}: {why.Message}", why);
}
