using Engine.Graphics;
using Newtonsoft.Json;

namespace Core.Assets;

/// <summary>Refers to one sprite of a <see cref="SpriteAtlas"/>.</summary>
[JsonConverter(typeof(JsonConverterAssetReferenceAtlasedSprite))]
public sealed class AssetReferenceAtlasedSprite(string? guid, string? subObjectName = null)
    : AssetReference<SpriteAtlas>(guid)
{
    public string? SubObjectName => subObjectName;

    /// <summary>Loads the atlas and returns the sprite, or <c>null</c> if it has none of that name.</summary>
    public Sprite? LoadSprite() => this.Load().GetSprite(subObjectName ?? "");

    public override bool Equals(AssetReference? other) =>
        other is AssetReferenceAtlasedSprite sprite && sprite.SubObjectName == subObjectName && base.Equals(other);
}
