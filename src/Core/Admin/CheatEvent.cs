namespace Core.Admin;

/// <summary>A request to the admin panel. <see cref="Info"/> is a status text such as "Loading...".</summary>
public sealed class CheatEvent(string type, string? info = null) : Event(type)
{
    public const string SHOW = "CheatEvent.SHOW";
    public const string HIDE = "CheatEvent.HIDE";
    public const string SHOW_INFO = "CheatEvent.SHOW_INFO";
    public const string HIDE_INFO = "CheatEvent.HIDE_INFO";

    public string? Info => info;
}
