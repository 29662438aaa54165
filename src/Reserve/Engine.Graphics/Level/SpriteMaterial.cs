namespace Engine.Graphics;

/// <summary>How a sprite mesh is drawn. A <see cref="CustomSpriteInfo"/> derives variants from it.</summary>
public sealed class SpriteMaterial
{
    public Color Tint { get; init; } = Color.White;

    /// <summary>How far vertices sway, in level units. It is scaled by the x and y of each vertex's mask.</summary>
    public float Sway { get; init; }

    /// <summary>Whether each renderer sways in a random phase of its own.</summary>
    public bool UseRandomOffset { get; internal init; }
    public SpriteMaskInteraction MaskInteraction { get; internal init; }

    /// <summary>The variants for small meshes, which all infos share.</summary>
    internal MaterialInstances Batched => field ??= new(this);
}

/// <summary>The reference-counted variants of one material.</summary>
sealed class MaterialInstances(SpriteMaterial source)
{
    readonly Dictionary<(bool, SpriteMaskInteraction), (SpriteMaterial Material, int References)> _variants = [];

    public int Count => _variants.Count;

    public SpriteMaterial Get(bool useRandomOffset, SpriteMaskInteraction maskInteraction)
    {
        var (material, references) = _variants.GetValueOrDefault((useRandomOffset, maskInteraction));
        material ??= new()
        {
            Tint = source.Tint,
            Sway = source.Sway,
            UseRandomOffset = useRandomOffset,
            MaskInteraction = maskInteraction,
        };
        _variants[(useRandomOffset, maskInteraction)] = (material, references + 1);
        return material;
    }

    /// <summary>Releases one reference. A material that was not handed out here is ignored.</summary>
    public void Release(SpriteMaterial material)
    {
        var key = (material.UseRandomOffset, material.MaskInteraction);
        if (!_variants.TryGetValue(key, out var variant) || variant.Material != material)
            return;
        if (variant.References > 1)
            _variants[key] = (material, variant.References - 1);
        else
            _variants.Remove(key);
    }
}
