using System.Diagnostics.CodeAnalysis;
using Newtonsoft.Json.Linq;

namespace Core.Remote;

/// <summary>Values by which the server replaces configurations of the running game.</summary>
public interface IRemoteParameters
{
    /// <summary>Looks up a parameter. Keys are case-sensitive.</summary>
    bool TryGetParameter(string key, [NotNullWhen(true)] out JToken? value);
}

public static class ManifestEventSignal
{
    /// <summary>Raised whenever a manifest has been put in force, even an unchanged one.</summary>
    public const string UPDATE = "ManifestEventSignal.UPDATE";
}
