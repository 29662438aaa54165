namespace Core.Segments;

/// <summary>One of several groups of players, in a row: the first whose conditions a player meets is his.</summary>
public interface ISegment
{
    IReadOnlyList<IRequirement>? Requirements { get; }
    ISegment? Prev { get; }
    ISegment? Next { get; }
}

/// <summary>A condition that a segment's id may leave out.</summary>
public interface ISegmentRequirement
{
    bool ExcludeFromID { get; }
}
