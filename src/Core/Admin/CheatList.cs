namespace Core.Admin;

/// <summary>A section of the admin panel. Sorts by descending priority, then by header.</summary>
public sealed class CheatList(string header, int priority, params IReadOnlyList<CheatItem> cheats)
    : IComparable<CheatList>
{
    public string Header => header;
    public int Priority => priority;
    public IReadOnlyList<CheatItem> Cheats => cheats;

    public int CompareTo(CheatList? other) =>
        other == null ? -1
        : Priority != other.Priority ? other.Priority.CompareTo(Priority)
        : string.CompareOrdinal(Header, other.Header);
}
