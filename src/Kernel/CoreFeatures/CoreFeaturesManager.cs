using Kernel.Level;

namespace Kernel.CoreFeatures;

/// <summary>The registry of core features. One that fails is logged and does not hold up the others.</summary>
public sealed class CoreFeaturesManager
{
    readonly List<ICoreFeature> _features = [];

    /// <summary>A snapshot in registration order, so that features may unregister while it is enumerated.</summary>
    public IEnumerable<ICoreFeature> Features => _features.ToArray().Where(_features.Contains);

    public void Register(ICoreFeature feature)
    {
        if (!_features.Contains(feature))
            _features.Add(feature);
    }

    /// <summary>Removes and disposes a feature, if it is registered.</summary>
    public void Unregister(ICoreFeature feature)
    {
        if (_features.Remove(feature))
            feature.Dispose();
    }

    public bool TryFindView(string featureName, out TemplateReference? template, out bool injectable)
    {
        template = null;
        injectable = false;
        foreach (var feature in _features)
        {
            if (feature.Config is not { } config || config.FeatureName != featureName)
                continue;
            template = config.Template;
            injectable = config.Injectable;
            return true;
        }
        return false;
    }

    public void OnLevelInit(LevelModel level)
    {
        foreach (var feature in Features)
            Log.Guard(() =>
            {
                if (feature.LevelInit(level))
                    Log.Info($"[LoadLevel] Core feature {feature.GetType().Name} init!");
            });
    }

    public async Task TryShowWinScreens()
    {
        foreach (var feature in Features)
        {
            try
            {
                await feature.TryShowFeatureWinScreen();
            }
            catch (OperationCanceledException) { }
            catch (Exception ex)
            {
                Log.Error($"[CoreFeatures] {feature.GetType().Name}: {ex.Message}", ex);
            }
        }
    }

    public void OnLevelExit()
    {
        foreach (var feature in Features)
            Log.Guard(feature.LevelExit);
    }
}
