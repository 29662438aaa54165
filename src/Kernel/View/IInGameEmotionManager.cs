using Core.Animators;

namespace Kernel.View;

public enum InGameEmotionTriggerType
{
    ContainerRemoved,
}

/// <param name="Target">The point of the view at which the emotion appears.</param>
public readonly record struct InGameEmotionRequest(InGameEmotionTriggerType TriggerType, IAnimationTarget? Target);

/// <summary>Sometimes cheers the player on during a level.</summary>
public interface IInGameEmotionManager
{
    void TryShow(InGameEmotionRequest request);
}
