using System.Diagnostics.CodeAnalysis;

namespace Game.Progression;

/// <summary>Supplies campaign levels that replace some of the progression's own.</summary>
public sealed class ExtendedLevelsPackProvider
{
    readonly List<IExtendedProgressionLevelsPackConfig> _packs = [];

    public void Register(IExtendedProgressionLevelsPackConfig pack)
    {
        Log.Info($"[ExtendedLevelsPackProvider] Registering extended levels from groupID {Describe(pack)}");
        _packs.Add(pack);
    }

    public void Unregister(IExtendedProgressionLevelsPackConfig pack)
    {
        Log.Info($"[ExtendedLevelsPackProvider] Unregistering extended levels from groupID {Describe(pack)}");
        _packs.Remove(pack);
    }

    /// <summary>Finds a replacement level. The first registered pack that has it wins.</summary>
    public bool TryGetLevelInfo(int activeLevelID, [NotNullWhen(true)] out ILevelInfo? info) =>
        TryGetLevelInfo(_packs.Select(pack => (pack, (ILevelsPack)pack)), activeLevelID, out info);

    /// <summary>Finds a replacement level in the sub-packs of the registered packs.</summary>
    public bool TryGetLevelInfoRange(int activeLevelID, [NotNullWhen(true)] out ILevelInfo? info) =>
        TryGetLevelInfo(
            _packs.SelectMany(pack => pack.LevelsPacks.Select(part => (pack, part))),
            activeLevelID,
            out info
        );

    /// <summary>Finds the replacement level that has the same layout id.</summary>
    public bool TryGetLevelInfo(ILevelInfo? info, [NotNullWhen(true)] out ILevelInfo? extended)
    {
        extended = null;
        if (info == null)
        {
            Log.Error("[ExtendedLevelsPackProvider] TryGetLevelInfo failed, levelInfo is null");
            return false;
        }
        foreach (var pack in _packs)
        {
            if (!pack.TryGetLevel(info.LayoutId, out extended))
                continue;
            Log.Info(
                $"[ExtendedLevelsPackProvider] Found extended level for layoutId {info.LayoutId} in groupID {pack.GroupId}"
            );
            return true;
        }
        return false;
    }

    static bool TryGetLevelInfo(
        IEnumerable<(IExtendedProgressionLevelsPackConfig Pack, ILevelsPack Levels)> packs,
        int id,
        [NotNullWhen(true)] out ILevelInfo? info
    )
    {
        foreach (var (pack, levels) in packs)
        {
            if (!levels.LevelsRange.Contains(id))
                continue;
            info = levels.Levels.Get(id - levels.LevelsRange.From);
            if (info == null)
            {
                Log.Error($"[ExtendedLevelsPackProvider] groupID {pack.GroupId} has no level for activeLevelID {id}");
                continue;
            }
            Log.Info(
                $"[ExtendedLevelsPackProvider] Found extended level for activeLevelID {id} in groupID {pack.GroupId} "
                    + $"with layoutId {info.LayoutId}"
            );
            return true;
        }
        info = null;
        return false;
    }

    static string Describe(IExtendedProgressionLevelsPackConfig pack) =>
        $"{pack.GroupId} : {pack.Levels.Get(0)?.LayoutId} -- {pack.Levels.Peek()?.LayoutId}";
}
