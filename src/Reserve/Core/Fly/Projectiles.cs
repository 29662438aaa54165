namespace Core.Fly;

/// <summary>The projectile of every item of a configuration.</summary>
public sealed class ProjectileItemGroup(AbstractItemConfig itemConfig) : ProjectileSetting
{
    public override bool Check(string key) => itemConfig.Items.Any(item => item.AssetGUID == key);
}
