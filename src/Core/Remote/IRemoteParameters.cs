using System.Diagnostics.CodeAnalysis;
using Newtonsoft.Json.Linq;

namespace Core.Remote;

/// <summary>Values by which the server replaces configurations of the running game.</summary>
public interface IRemoteParameters
{
    /// <summary>Keys are compared exactly.</summary>
    bool TryGetParameter(string key, [NotNullWhen(true)] out JToken? value);
}

/// <summary>A game that never heard from its server.</summary>
public sealed class NoRemoteParameters : IRemoteParameters
{
    public bool TryGetParameter(string key, [NotNullWhen(true)] out JToken? value)
    {
        value = null;
        return false;
    }
}
