using Engine.Testing;
using Game.Services.Analytics;

namespace Game.Testing;

/// <summary>Reads the analytics of a whole game that has no collector.</summary>
public static class AnalyticsExtensions
{
    /// <summary>Returns the properties of each event with this name, oldest first.</summary>
    public static List<Properties> Events(this HeadlessHost host, string name) =>
        [.. host.Get<QMXImpl>().Held.Where(call => call.Event == name).Select(call => call.Properties)];

    /// <summary>Returns the names of the events that start with a prefix, oldest first.</summary>
    public static List<string> EventNames(this HeadlessHost host, string prefix = "") =>
        [
            .. host.Get<QMXImpl>()
                .Held.Select(call => call.Event)
                .OfType<string>()
                .Where(name => name.StartsWith(prefix)),
        ];

    /// <summary>Returns the current value of a parameter that is sent with every event.</summary>
    public static string? EventParameter(this HeadlessHost host, string name) =>
        host.Get<QMXImpl>().Parameters.GetValueOrDefault(name);

    /// <summary>Returns the latest value of a user property.</summary>
    public static string? UserProperty(this HeadlessHost host, string name) =>
        host.Get<QMXImpl>()
            .Held.LastOrDefault(call => call.Event == null && call.Properties.ContainsKey(name))
            .Properties?[name];
}
