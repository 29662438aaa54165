namespace Core.Fly;

/// <summary>What flies when an item is granted.</summary>
public interface IProjectile
{
    /// <summary>The range into which the granted amount is clamped to get the number of copies.</summary>
    RangeInt Limit { get; }

    /// <summary>The template of the flying object.</summary>
    TemplateReference Projectile { get; }

    /// <summary>The sound played once at take-off.</summary>
    AudioReference? Sound { get; }

    /// <summary>
    /// The path, which is looked up by its name. <c>null</c> means <see cref="FlyAnimations.Reward"/>.
    /// </summary>
    FlyAnimation? Animation { get; }

    /// <summary>Returns whether the setting serves the item with this GUID.</summary>
    bool Check(string key);
}

/// <summary>
/// The settings that all kinds of projectile share. By itself it serves no item, which suits a fallback.
/// </summary>
public class ProjectileSetting : IProjectile
{
    public RangeInt Limit { get; init; } = new(1, 1);
    public TemplateReference Projectile { get; init; } = new(nameof(ProjectileItemView));
    public AudioReference? Sound { get; init; }
    public FlyAnimation? Animation { get; init; }

    public virtual bool Check(string key) => false;
}

/// <summary>The projectile of one item.</summary>
public class ProjectileItem(ItemReference item) : ProjectileSetting
{
    public override bool Check(string key) => item.AssetGUID == key;
}

/// <summary>The projectile of an item that can also be granted as unlimited time.</summary>
public sealed class ProjectileUnlimitedItem(ItemReference item) : ProjectileItem(item)
{
    public RangeInt UnlimitedLimit { get; init; } = new(1, 1);

    /// <summary>The template for unlimited time, or <c>null</c> for the ordinary one.</summary>
    public TemplateReference? Unlimited { get; init; }
}
