namespace Engine;

/// <summary>A transition between two states.</summary>
/// <param name="From">The source state, or <c>null</c> for any state.</param>
/// <param name="Parameter">The parameter to test, or <c>null</c> to wait for the end of the state.</param>
/// <param name="Test">If <c>null</c>, the parameter is a trigger that the transition consumes.</param>
public sealed record AnimatorTransition(
    string? From,
    string To,
    string? Parameter = null,
    Func<float, bool>? Test = null
);
