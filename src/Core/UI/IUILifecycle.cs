namespace Core.UI;

/// <summary>The four awaitable stages of showing and hiding. Awaiting a cancelled stage throws.</summary>
public interface IUILifecycle
{
    Completion ShowInitiation { get; }
    Completion ShowCompletion { get; }
    Completion HideInitiation { get; }
    Completion HideCompletion { get; }
}

/// <summary>The stages reported to a controller. Every first stage is followed by exactly one last stage.</summary>
enum UIStage
{
    ShowPreparation,
    ShowInitiation,
    ShowCompletion,
    HideInitiation,
    HideCompletion,
}
