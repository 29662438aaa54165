namespace Core.Admin;

/// <summary>A service that adds controls to the admin panel.</summary>
public interface ICheatProvider
{
    /// <summary>The sections to show. Created on every read, so that they reflect the current state.</summary>
    IEnumerable<CheatList> Cheats { get; }

    int Priority { get; }
}

/// <summary>A cheat provider that loads its values only when its tab is opened.</summary>
public interface ICheatTabOpenListener
{
    void OnCheatTabOpened(string tabHeader);
}

/// <summary>A service that adds a custom view to the admin panel.</summary>
public interface IAdminController
{
    UIModuleInjection GetInjection();
}

/// <summary>What the panel does after a control was used.</summary>
public enum CheatAction
{
    None = 0,
    Hide = 1,
    Quit = 2,
}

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

/// <summary>A request to the admin panel. <see cref="Info"/> is a status text such as "Loading...".</summary>
public sealed class CheatEvent(string type, string? info = null) : Event(type)
{
    public const string SHOW = "CheatEvent.SHOW";
    public const string HIDE = "CheatEvent.HIDE";
    public const string SHOW_INFO = "CheatEvent.SHOW_INFO";
    public const string HIDE_INFO = "CheatEvent.HIDE_INFO";

    public string? Info => info;
}
