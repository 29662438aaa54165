namespace Core.ActionQueue;

/// <summary>Marks a class whose constants name action priorities.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ActionPriorityAttribute : Attribute;
