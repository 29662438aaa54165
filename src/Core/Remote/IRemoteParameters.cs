using System.Diagnostics.CodeAnalysis;
using Newtonsoft.Json.Linq;

namespace Core.Remote;

/// <summary>Values by which the server replaces configurations of the running game.</summary>
public interface IRemoteParameters
{
    /// <summary>Looks up a parameter. Keys are case-sensitive.</summary>
    bool TryGetParameter(string key, [NotNullWhen(true)] out JToken? value);
}

/// <summary>An empty parameter set, used when there is no manifest.</summary>
public sealed class NoRemoteParameters : IRemoteParameters
{
    public bool TryGetParameter(string key, [NotNullWhen(true)] out JToken? value)
    {
        value = null;
        return false;
    }
}
