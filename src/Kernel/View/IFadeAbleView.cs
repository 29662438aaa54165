namespace Kernel.View;

/// <summary>A view that fades between its uncovered (0) and its covered (1) look.</summary>
public interface IFadeAbleView
{
    void SetFade(float value);
}
