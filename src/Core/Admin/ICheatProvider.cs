namespace Core.Admin;

/// <summary>A service that brings controls of its own into the administrator's panel.</summary>
public interface ICheatProvider
{
    /// <summary>Made anew each time, so that the controls show how things stand.</summary>
    IEnumerable<CheatList> Cheats { get; }

    int Priority { get; }
}

/// <summary>For providers that look up their values only when somebody wants to see them.</summary>
public interface ICheatTabOpenListener
{
    void OnCheatTabOpened(string tabHeader);
}

/// <summary>A service with a part of its own in the panel, where no list of controls would do.</summary>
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

/// <summary>One section of the panel. Higher priority first, then by header.</summary>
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

/// <summary>What providers ask of the panel. <see cref="Info"/> is a text for the administrator, such as "Loading...".</summary>
public sealed class CheatEvent(string type, string? info = null) : Event(type)
{
    public const string SHOW = "CheatEvent.SHOW";
    public const string HIDE = "CheatEvent.HIDE";
    public const string SHOW_INFO = "CheatEvent.SHOW_INFO";
    public const string HIDE_INFO = "CheatEvent.HIDE_INFO";

    public string? Info => info;
}
