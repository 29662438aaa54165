namespace Core.Segments;

/// <summary>
/// A group of players in an ordered list. A player belongs to the first whose requirements are met.
/// </summary>
public interface ISegment
{
    IReadOnlyList<IRequirement>? Requirements { get; }
    ISegment? Prev { get; }
    ISegment? Next { get; }
}

/// <summary>A requirement that can be omitted from a segment's ID.</summary>
public interface ISegmentRequirement
{
    bool ExcludeFromID { get; }
}
