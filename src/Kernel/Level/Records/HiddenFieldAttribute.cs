namespace Kernel.Level;

/// <summary>Hides a property from the editor's field list.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class HiddenFieldAttribute : Attribute;
