using Kernel.Animations;
using Kernel.Level;
using Kernel.Session;
using Kernel.View;

namespace Kernel.Mechanics.PairBlockers;

/// <summary>Points out the locks that a click at the mouse position would open.</summary>
sealed class KeyPreview(LevelModel level, ViewManager views)
{
    readonly List<ContainerPairKeyModel> _keys = [];
    readonly List<int> _fitting = [];

    [Inject]
    void Listen(TapPreview taps) => taps.Changed += () => Show(taps);

    void Show(TapPreview taps)
    {
        _keys.Clear();
        foreach (var block in taps.Blocks)
            if (level.TryGetObject<ISlot>(block.OwnerID, out var slot))
                _keys.AddRange(slot.Features.OfType<ContainerPairKeyModel>());
        foreach (var blocker in level.GetFeatures<ContainerPairBlockerModel>())
            views.FindView<ContainerPairBlockerView>(blocker)?.PointedOut = [];
        if (_keys.Count == 0)
            return;
        foreach (var blocker in ContainerPairPostDataProcess.FindReachable(level))
            views.FindView<ContainerPairBlockerView>(blocker)?.PointedOut = TakeLocks(blocker);
    }

    /// <summary>Returns the locks that the keys will open, last key first, and takes these keys off the list.</summary>
    HashSet<int> TakeLocks(ContainerPairBlockerModel blocker)
    {
        var opened = new HashSet<int>();
        for (var i = _keys.Count - 1; i >= 0; i--)
        {
            _fitting.Clear();
            blocker.CanRemoveByKey(_keys[i], _fitting);
            if (_fitting.Exists(opened.Add))
                _keys.RemoveAt(i);
        }
        return opened;
    }
}
