using System.Diagnostics.CodeAnalysis;
using Kernel.Level;

namespace Kernel.CoreFeatures;

/// <summary>An event or offer that takes part in levels while it is registered.</summary>
public interface ICoreFeature : IDisposable
{
    ICoreFeatureConfig? Config { get; }

    /// <summary>Prepares a level that has just been built. Returns whether the feature takes part in it.</summary>
    bool LevelInit(LevelModel level);

    void LevelExit();

    /// <summary>Gets the feature's line on the win screen.</summary>
    /// <param name="multiplier">Whether the screen offers to multiply the reward for an advert.</param>
    bool TryGetReward(bool multiplier, [NotNullWhen(true)] out RewardEntry? entry);

    /// <summary>Shows the feature's own screen after the win screen, if it has one.</summary>
    Task TryShowFeatureWinScreen();
}

/// <summary>Names the view of the models that a core feature adds to a level.</summary>
public interface ICoreFeatureConfig
{
    Type FeatureType { get; }

    /// <summary>The class name of the models.</summary>
    string FeatureName { get; }

    /// <summary>Whether the view is injected when it is created.</summary>
    bool Injectable { get; }

    /// <summary>The template of the view, or <c>null</c> for the one that the models' mechanic registers.</summary>
    TemplateReference? Template { get; }
}
