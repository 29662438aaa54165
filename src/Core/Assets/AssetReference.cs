using Newtonsoft.Json;

namespace Core.Assets;

/// <summary>Names an asset by its GUID text, in configurations, records and JSON.</summary>
[JsonConverter(typeof(JsonConverterAssetReference))]
public class AssetReference(string? guid) : IEquatable<AssetReference>
{
    public string? AssetGUID => guid;

    public static bool operator ==(AssetReference? a, AssetReference? b) => a?.AssetGUID == b?.AssetGUID;

    public static bool operator !=(AssetReference? a, AssetReference? b) => !(a == b);

    public virtual bool Equals(AssetReference? other) => other is not null && other.AssetGUID == AssetGUID;

    public override bool Equals(object? other) => Equals(other as AssetReference);

    public override int GetHashCode() => AssetGUID?.GetHashCode() ?? 0;

    public override string ToString() => AssetGUID ?? "";
}

/// <summary>Names an asset of one class; equal to others of that class with the same GUID, derived references included.</summary>
public class AssetReference<T>(string? guid) : AssetReference(guid)
{
    /// <summary>The name a person gave the asset.</summary>
    public string? AssetName => Running<AssetRegistry>.TryService?.Find(AssetGUID)?.Name;

    public override bool Equals(AssetReference? other) => other is AssetReference<T> && base.Equals(other);
}

/// <summary>Names a template: each use makes a component with its own scene object.</summary>
public class TemplateReference(string? guid) : AssetReference<Component>(guid);

/// <summary>A configuration that carries the reference by which it is found itself.</summary>
public abstract class AssetReferenceScriptableObject;

/// <inheritdoc/>
public abstract class AssetReferenceScriptableObject<T> : AssetReferenceScriptableObject
    where T : AssetReference
{
    public T Reference { get; set; } = null!;

    public static implicit operator T(AssetReferenceScriptableObject<T> configuration) => configuration.Reference;
}
