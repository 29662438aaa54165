namespace Core.Admin;

public abstract partial class CheatItem
{
    /// <summary>Controls that are replaced as a whole.</summary>
    public sealed class Container(IEnumerable<CheatItem>? cheats = null) : CheatItem
    {
        public IEnumerable<CheatItem> Cheats { get; private set; } = cheats ?? [];
        public Action? Updated { get; set; }

        public void Update(IEnumerable<CheatItem>? cheats)
        {
            Cheats = cheats ?? [];
            Updated?.Invoke();
        }
    }

    /// <summary>A row or column of controls. Call <see cref="Update"/> after changing the list.</summary>
    public abstract class Group(GroupType type, IEnumerable<CheatItem> cheats) : CheatItem
    {
        public GroupType Type => type;
        public List<CheatItem> Cheats { get; } = [.. cheats];
        public event Action? OnUpdated;

        public void Update() => OnUpdated?.Invoke();
    }

    public sealed class GroupH(params IEnumerable<CheatItem> cheats) : Group(GroupType.Horizontal, cheats);

    public sealed class GroupV(params IEnumerable<CheatItem> cheats) : Group(GroupType.Vertical, cheats);

    public enum GroupType
    {
        Horizontal = 0,
        Vertical = 1,
    }
}
