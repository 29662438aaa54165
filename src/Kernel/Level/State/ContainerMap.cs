using Kernel.Containers;

namespace Kernel.Level;

/// <summary>
/// What a container still lacks, by kind of block, and how much of it has been promised in thought. Kinds are numbered by
/// <see cref="SoftLockTest"/>.
/// </summary>
sealed class ContainerMap(ContainerModel model)
{
    int[] _empty = [],
        _incorrect = [],
        _ready = [],
        _missing = [];
    int _amountEmpty,
        _amountIncorrect,
        _emptyLeft,
        _required;

    public ContainerModel Model => model;

    /// <summary>The blocks of the level are enough for it.</summary>
    public bool CanComplete { get; private set; }

    /// <summary>Has got its last missing block.</summary>
    public bool IsReady => CanComplete && _required == 0;

    public bool HasEmptySlots => _emptyLeft > 0;

    public void BuildStateMap(int[] numbers, int kinds)
    {
        Clear(ref _empty, kinds);
        Clear(ref _incorrect, kinds);
        Clear(ref _ready, kinds);
        if (_missing.Length < kinds)
            _missing = new int[kinds];
        (_amountEmpty, _amountIncorrect) = (0, 0);
        foreach (var slot in model.Slots)
        {
            if (!slot.IsReachable)
                continue;
            var kind = numbers[slot.SlotKey.Index];
            if (slot.IsEmpty)
                (_empty[kind], _amountEmpty) = (_empty[kind] + 1, _amountEmpty + 1);
            else if (slot.HasInstalledBlock)
                _ready[kind]++;
            else
                (_incorrect[kind], _amountIncorrect) = (_incorrect[kind] + 1, _amountIncorrect + 1);
        }
    }

    /// <param name="census">How many blocks of each kind there are, those already in place here included.</param>
    public void CheckMeetRequirements(int[] census, int kinds)
    {
        CanComplete = false;
        for (var kind = 0; kind < kinds; kind++)
            if (_empty[kind] > 0 && _empty[kind] > census[kind] - _ready[kind] || _incorrect[kind] > census[kind])
                return;
        CanComplete = true;
    }

    /// <summary>Has anything to do with this kind: wants it, or holds it in place.</summary>
    public bool Knows(int kind) => _empty[kind] + _incorrect[kind] + _ready[kind] > 0;

    /// <summary>Takes all promises back.</summary>
    public void ResetDeltaValues(int kinds)
    {
        (_required, _emptyLeft) = (_amountEmpty + _amountIncorrect, _amountEmpty);
        for (var kind = 0; kind < kinds; kind++)
            _missing[kind] = _empty[kind] + _incorrect[kind];
    }

    /// <summary>Promises a cell to a block: an empty one, or else one that holds a wrong block.</summary>
    public bool TryInstall(int kind, bool onlyEmpty)
    {
        if (_missing[kind] == 0)
            return false;
        if (_emptyLeft > 0 && _empty[kind] > 0)
            _emptyLeft--;
        else if (onlyEmpty)
            return false;
        _missing[kind]--;
        _required--;
        return true;
    }

    static void Clear(ref int[] counts, int kinds)
    {
        if (counts.Length < kinds)
            counts = new int[kinds];
        else
            Array.Clear(counts, 0, kinds);
    }
}
