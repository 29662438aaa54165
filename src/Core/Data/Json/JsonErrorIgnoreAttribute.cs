namespace Core.Data;

/// <summary>Marks a record whose reader tolerates errors. It does not change serialization itself.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class JsonErrorIgnoreAttribute : Attribute;
