namespace Core.Audio;

/// <summary>A reference to a sound or a piece of music.</summary>
public sealed class AudioReference(string? guid) : AssetReference<AudioAsset>(guid);
