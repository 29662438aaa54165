namespace Core.UI;

/// <summary>The four points of a showing. Awaiting one that was cancelled throws.</summary>
public interface IUILifecycle
{
    Completion ShowInitiation { get; }
    Completion ShowCompletion { get; }
    Completion HideInitiation { get; }
    Completion HideCompletion { get; }
}

/// <summary>What a controller hears of a showing. The last comes exactly once for each first, whichever way the showing ends.</summary>
public enum UIStage
{
    ShowPreparation,
    ShowInitiation,
    ShowCompletion,
    HideInitiation,
    HideCompletion,
}
