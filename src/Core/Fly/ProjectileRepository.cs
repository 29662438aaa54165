using System.Diagnostics.CodeAnalysis;

namespace Core.Fly;

/// <summary>The projectile settings of some display layers.</summary>
/// <param name="LayerMask">Bit n is set if the group serves layer n.</param>
/// <param name="Fallback">The setting for items that are not listed.</param>
public sealed record ProjectileGroup(int LayerMask, IProjectile? Fallback, params IReadOnlyList<IProjectile> Items)
{
    /// <summary>The mask of the interface layer, on which granted items fly.</summary>
    public const int UIMask = 1 << (int)UILayer.UI;
}

/// <summary>Says what flies for each item.</summary>
public sealed class ProjectileConfig(params IReadOnlyList<ProjectileGroup> groups)
{
    /// <summary>Applies a setting to one item.</summary>
    public ProjectileConfig(ItemReference item, IProjectile setting)
        : this(
            new ProjectileGroup(
                ProjectileGroup.UIMask,
                null,
                new ProjectileItem(item)
                {
                    Limit = setting.Limit,
                    Projectile = setting.Projectile,
                    Sound = setting.Sound,
                    Animation = setting.Animation,
                }
            )
        ) { }

    /// <summary>Asks the first group that serves the layer. Later groups are not consulted.</summary>
    public bool TryGetItem(string guid, int layer, [NotNullWhen(true)] out IProjectile? projectile)
    {
        var group = groups.FirstOrDefault(group => (group.LayerMask & (1 << layer)) != 0);
        projectile = group?.Items.FirstOrDefault(item => item.Check(guid)) ?? group?.Fallback;
        return projectile != null;
    }
}

/// <summary>Looks projectiles up in the configurations of running events, and then in the game's own.</summary>
public sealed class ProjectileRepository(ProjectileConfig defaultConfig)
{
    readonly List<ProjectileConfig> _projectileConfigs = [];

    public void Register(ProjectileConfig? projectileConfig)
    {
        if (projectileConfig != null)
            _projectileConfigs.Add(projectileConfig);
    }

    public void Unregister(ProjectileConfig? projectileConfig)
    {
        if (projectileConfig != null)
            _projectileConfigs.Remove(projectileConfig);
    }

    public bool TryGetItem(string guid, int layer, [NotNullWhen(true)] out IProjectile? projectile)
    {
        foreach (var config in _projectileConfigs)
            if (config.TryGetItem(guid, layer, out projectile))
                return true;
        return defaultConfig.TryGetItem(guid, layer, out projectile);
    }
}
