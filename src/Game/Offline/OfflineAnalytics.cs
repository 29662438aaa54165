using Core.Analytics;

namespace Game.Offline;

/// <summary>Writes analytics events to the log instead of sending them.</summary>
public sealed class OfflineAnalytics : QMX
{
    readonly Properties _parameters = [];

    public override void LogEvent(string name, Properties properties) =>
        Log.Info(
            $"[Analytics] {name} {string.Join(' ', properties.Concat(_parameters).Select(static p => $"{p.Key}={p.Value}"))}"
        );

    public override void SetParameter(string name, object? value)
    {
        if (value == null)
            _parameters.Remove(name);
        else
            _parameters.Set(name, value);
    }
}
