using Kernel.Animations;

namespace Kernel.Processes;

/// <summary>A change of the level together with the process that animates it.</summary>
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
        catch (Exception ex)
        {
            LogViewError(ex);
        }
    }

    internal void Reverse(in ProcessingContext context, GraphAnimationBuilder? animations)
    {
        Data.Reverse(context);
        if (View == null || animations == null)
            return;
        try
        {
            View.IsReversing = true;
            View.Reverse(animations, Data);
        }
        catch (Exception ex)
        {
            LogViewError(ex);
        }
    }

    /// <summary>Logs a failed view process. The data has already changed, so the move continues.</summary>
    void LogViewError(Exception ex) => Log.Error($"[FeatureProcessor] {View!.GetType().Name}: {ex.Message}", ex);
}
