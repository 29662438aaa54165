using System.Diagnostics.CodeAnalysis;

namespace Core.Fly;

/// <summary>A named path: steps that run one after another.</summary>
public sealed record FlyAnimation(string Name, params IReadOnlyList<IFlyProcessor> Processors);

/// <summary>The fly animations that can be played by name.</summary>
public sealed class FlyAnimations(params IReadOnlyList<FlyAnimation> animations)
{
    /// <summary>The animation of granted items whose projectile setting names none.</summary>
    public const string Reward = "Reward";

    public bool TryGetAnimation(string animName, [NotNullWhen(true)] out FlyAnimation? animation)
    {
        animation = animations.FirstOrDefault(candidate => candidate.Name == animName);
        return animation != null;
    }
}
