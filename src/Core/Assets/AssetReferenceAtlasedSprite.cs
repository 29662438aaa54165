using Newtonsoft.Json;

namespace Core.Assets;

/// <summary>Refers to one sprite of a <see cref="SpriteAtlas"/>.</summary>
[JsonConverter(typeof(JsonConverterAssetReferenceAtlasedSprite))]
public sealed class AssetReferenceAtlasedSprite(string? guid, string? subObjectName = null)
    : AssetReference<SpriteAtlas>(guid)
{
    public string? SubObjectName => subObjectName;

    public override bool Equals(AssetReference? other) =>
        other is AssetReferenceAtlasedSprite sprite && sprite.SubObjectName == subObjectName && base.Equals(other);
}
