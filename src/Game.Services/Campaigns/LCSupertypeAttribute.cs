namespace Game.Services.Campaigns;

/// <inheritdoc/>
public sealed class LCSupertypeAttribute(string supertype) : SupertypeAttribute(supertype);
