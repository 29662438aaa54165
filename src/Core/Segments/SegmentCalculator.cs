namespace Core.Segments;

/// <summary>
/// Derives a segment's ID, such as "CoreLevel[10;50)", from its requirements and those of its neighbors. The
/// IDs are stored in records and reports.
/// </summary>
public static class SegmentCalculator
{
    public const string SEPARATOR = "_";
    public const string DEFAULT_SEGMENT_ID = "None";

    /// <summary>Returns the ID for plain requirement lists, using the first comparison of each.</summary>
    public static string Calculate(
        IReadOnlyList<IRequirement>? prev,
        IReadOnlyList<IRequirement>? curr,
        IReadOnlyList<IRequirement>? next
    ) => prev == null && next == null ? DEFAULT_SEGMENT_ID : Calculate(First(prev), First(curr), First(next));

    /// <summary>Returns the ID of a segment, with one part for each comparison.</summary>
    public static string Calculate(ISegment? segment)
    {
        if (segment?.Requirements is not { } requirements)
            return DEFAULT_SEGMENT_ID;
        var typed = requirements.OfType<IRequirementT>().ToList();
        if (typed.Count == 0)
            return Calculate(segment.Prev?.Requirements, null, segment.Next?.Requirements);
        var parts = typed
            .Where(requirement => requirement is not ISegmentRequirement { ExcludeFromID: true })
            .Select(requirement => Calculate(FindProperPrevious(segment, requirement), requirement, null))
            .ToList();
        return parts.Count == 0 ? DEFAULT_SEGMENT_ID : PostProcess(parts);
    }

    /// <summary>The interval of one parameter.</summary>
    public static string Calculate(IRequirementT? prev, IRequirementT? curr, IRequirementT? next)
    {
        if ((curr ?? prev ?? next) is not { } named)
            return DEFAULT_SEGMENT_ID;
        if (curr is { Operator: Operator.EQ })
            return $"{curr}[{curr.Value};{curr.Value}]";
        if (curr is { Operator: Operator.NE })
            return $"{curr}]{curr.Value};{curr.Value}[";

        if (IsLowerBound(named))
        {
            var above = prev != null && IsLowerBound(prev) ? prev : null;
            var (from, to) = (Includes(curr) ? "[" : "(", Includes(above) ? ")" : "]");
            return $"{named}{from}{curr?.Value ?? "0"};{above?.Value ?? "Infinity"}{to}";
        }
        else
        {
            var below = prev != null && IsUpperBound(prev) ? prev : null;
            var (from, to) = (below != null && Includes(below) ? "(" : "[", Includes(curr) ? "]" : ")");
            return $"{named}{from}{below?.Value ?? "0"};{curr?.Value ?? "Infinity"}{to}";
        }
    }

    /// <summary>Finds the nearest neighboring bound that differs for the same parameter.</summary>
    public static IRequirementT? FindProperPrevious(ISegment segment, IRequirementT target) =>
        FindProper(segment.Prev, target, s => s.Prev);

    /// <inheritdoc cref="FindProperPrevious"/>
    public static IRequirementT? FindProperNext(ISegment segment, IRequirementT target) =>
        FindProper(segment.Next, target, s => s.Next);

    /// <summary>Joins the parts, writing their common prefix only once.</summary>
    public static string PostProcess(IReadOnlyList<string> parts)
    {
        if (parts.Count == 1)
            return parts[0];
        var prefix = GetCommonPrefix(parts);
        return prefix + string.Join(SEPARATOR, parts.Select(part => part[prefix.Length..]));
    }

    /// <summary>Returns the common prefix up to its last separator.</summary>
    public static string GetCommonPrefix(IReadOnlyList<string> parts)
    {
        var same = parts.Aggregate((a, b) => a[..a.AsSpan().CommonPrefixLength(b)]);
        return same[..(same.LastIndexOf(SEPARATOR, StringComparison.Ordinal) + 1)];
    }

    static IRequirementT? First(IReadOnlyList<IRequirement>? requirements) =>
        requirements?.OfType<IRequirementT>().FirstOrDefault();

    static IRequirementT? FindProper(ISegment? at, IRequirementT target, Func<ISegment, ISegment?> next)
    {
        for (; at != null; at = next(at))
        {
            var same = at
                .Requirements?.OfType<IRequirementT>()
                .FirstOrDefault(requirement => requirement.ToString() == target.ToString());
            if (same != null && (same.Value, same.Operator) != (target.Value, target.Operator))
                return same;
        }
        return null;
    }

    static bool IsLowerBound(IRequirementT requirement) => requirement.Operator is Operator.GT or Operator.GE;

    static bool IsUpperBound(IRequirementT requirement) => requirement.Operator is Operator.LT or Operator.LE;

    /// <summary>An open end counts as included.</summary>
    static bool Includes(IRequirementT? requirement) => requirement is null or { Operator: Operator.LE or Operator.GE };
}
