using Engine.Graphics;

namespace Kernel.View;

/// <summary>The view of a feature that replaces its container's frame, and with it the look of its removal.</summary>
internal interface IContainerShellView
{
    SoundType RemoveSound { get; }
    Tone DebrisTone { get; }

    void PlayRemoveAnim();
}
