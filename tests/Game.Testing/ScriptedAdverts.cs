using System.Diagnostics.CodeAnalysis;
using Game.Adverts;

namespace Game.Testing;

/// <summary>Rewarded placements that are always ready. The test ends each advert.</summary>
/// <param name="prefix">What the IDs of the placements start with.</param>
public sealed class ScriptedAdverts(string prefix = "rewarded") : IAdvertManager, IAdvertPlacement
{
    /// <summary>The advert that was started last.</summary>
    public TaskCompletionSource<AdvertResult> Playing { get; private set; } = new();

    /// <summary>The number of adverts that were started.</summary>
    public int Count { get; private set; }

    public string ID => prefix;
    public long Timeout => 0;

    public bool TryGetPlacement(string id, [NotNullWhen(true)] out IAdvertPlacement? placement)
    {
        placement = id.StartsWith(ID) ? this : null;
        return placement != null;
    }

    public bool IsReady(out AdvertStatus status)
    {
        status = AdvertStatus.Ready;
        return true;
    }

    public void Display(AdvertStatus status) { }

    public Task<AdvertResult> Watch()
    {
        Count++;
        Playing = new();
        return Playing.Task;
    }
}
