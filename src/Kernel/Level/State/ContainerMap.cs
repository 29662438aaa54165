using Kernel.Containers;

namespace Kernel.Level;

/// <summary>
/// Counts the blocks a container still needs during the soft lock simulation, by kind. Kinds are numbered by
/// <see cref="SoftLockCheck"/>.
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

    /// <summary>Whether the level has the blocks to complete the container, and room for those that must leave it.</summary>
    public bool CanComplete { get; private set; }

    /// <summary>Whether something may open once the container is complete.</summary>
    public bool LeadsOn { get; set; }

    /// <summary>Whether the simulation has completed the container.</summary>
    public bool IsReady => CanComplete && _required == 0;

    public bool HasEmptySlots => _emptyLeft > 0;

    public void BuildStateMap(int[] numbers, int kinds)
    {
        Clear(ref _empty, kinds);
        Clear(ref _incorrect, kinds);
        Clear(ref _ready, kinds);
        if (_missing.Length < kinds)
            _missing = new int[kinds];
        _amountEmpty = 0;
        _amountIncorrect = 0;
        foreach (var slot in model.Slots)
        {
            if (!slot.IsReachable)
                continue;
            var kind = numbers[slot.SlotKey.Index];
            if (slot.IsEmpty)
            {
                _empty[kind]++;
                _amountEmpty++;
            }
            else if (slot.HasInstalledBlock)
                _ready[kind]++;
            else
            {
                _incorrect[kind]++;
                _amountIncorrect++;
            }
        }
    }

    /// <param name="census">The number of blocks of each kind, including those already installed here.</param>
    /// <param name="hasRoom">Whether the conveyor has room for the wrong blocks and one that is missing.</param>
    public void CheckMeetRequirements(int[] census, int kinds, bool hasRoom)
    {
        CanComplete = false;
        if (!hasRoom)
            return;
        for (var kind = 0; kind < kinds; kind++)
            if (_empty[kind] > 0 && _empty[kind] > census[kind] - _ready[kind] || _incorrect[kind] > census[kind])
                return;
        CanComplete = true;
    }

    /// <summary>Returns whether the container has a cell for this kind.</summary>
    public bool HasCellFor(int kind) => _empty[kind] + _incorrect[kind] + _ready[kind] > 0;

    /// <summary>Discards all simulated insertions.</summary>
    public void ResetDeltaValues(int kinds)
    {
        _required = _amountEmpty + _amountIncorrect;
        _emptyLeft = _amountEmpty;
        for (var kind = 0; kind < kinds; kind++)
            _missing[kind] = _empty[kind] + _incorrect[kind];
    }

    /// <summary>Simulates an insertion into an empty cell, or else into one that holds a wrong block.</summary>
    public bool TryInstall(int kind, bool onlyEmpty)
    {
        if (_missing[kind] == 0)
            return false;
        // Empty cells are filled first, so one is left while more cells are missing than hold wrong blocks.
        if (_missing[kind] > _incorrect[kind])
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
