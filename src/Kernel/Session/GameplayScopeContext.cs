using Kernel.Level;

namespace Kernel.Session;

/// <summary>Goes with every crash report: the level in play.</summary>
public sealed class GameplayScopeContext(LevelModel level) : IScopeContext
{
    public string Level => level.LevelInfo?.LayoutId ?? "";
    public bool Loop => level.Loop;

    public string GetID() => "Gameplay";
}
