using Kernel.Level;

namespace Kernel.Session;

/// <summary>Adds the current level to crash reports.</summary>
public sealed class GameplayScopeContext(LevelModel level) : IScopeContext
{
    public string Level => level.LevelInfo?.LayoutId ?? "";
    public bool Loop => level.Loop;

    public string GetID() => "Gameplay";
}
