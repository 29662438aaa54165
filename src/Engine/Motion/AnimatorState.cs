namespace Engine;

/// <summary>A state of a <see cref="StateAnimator"/>, posed from its start (0) to its end (1).</summary>
public sealed class AnimatorState(string name, float seconds, Action<float> pose)
{
    public string Name => name;
    public float Seconds => seconds;
    public Action<float> Pose => pose;
    public bool Loops { get; init; }

    /// <summary>Named events and their times in seconds.</summary>
    public IReadOnlyList<(float At, string Name)> Events { get; init; } = [];
}
