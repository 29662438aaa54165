namespace Core.Assets;

/// <summary>Refers to a template. Each load creates a component with its own scene object.</summary>
public class TemplateReference(string? guid) : AssetReference<Component>(guid);
