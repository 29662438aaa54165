namespace Levels.Search;

/// <summary>The group of blocks that a tap picks up.</summary>
readonly record struct Move(int Cell, byte Kind, int Count);

/// <summary>
/// A fast model of a level between taps, after all deliverable blocks have arrived. Its results are verified
/// in the real game.
/// </summary>
sealed class Board
{
    const byte Gone = byte.MaxValue;

    readonly BoardPlan _plan;
    readonly byte[] _blocks,
        _onConveyor,
        _covers;
    readonly int[] _seen;
    readonly List<int> _group = [];
    int _lastSeen,
        _slotCount;
    int _lastCount;
    bool _hasOpened;

    public Board(BoardPlan plan, int slotCount)
    {
        _plan = plan;
        _slotCount = slotCount;
        _blocks = [.. plan.Blocks];
        _onConveyor = new byte[plan.Kinds + 1];
        _covers = [.. plan.Containers.Select(container => (byte)container.CoveredBy)];
        _seen = new int[_blocks.Length];
        ContainersLeft = plan.Containers.Length;
    }

    public Board(Board other)
        : this(other._plan, other._slotCount) => CopyFrom(other);

    public int ContainersLeft { get; private set; }
    public int BlocksOnConveyor { get; private set; }
    public bool IsWon => ContainersLeft == 0;

    /// <summary>Whether a block waits for a conveyor slot that can never become free.</summary>
    public bool IsJammed { get; private set; }

    /// <summary>Whether the outcome of the last move depended on timing.</summary>
    public bool DependedOnTiming { get; private set; }

    public int FreeSlots => _slotCount - BlocksOnConveyor;

    /// <summary>The cells whose blocks the last tap took, starting with the tapped one.</summary>
    public IEnumerable<int> LastTaken => _group.Take(_lastCount);

    public bool HasLeft(int container) => _covers[container] == Gone;

    public void CopyFrom(Board other)
    {
        other._blocks.CopyTo(_blocks, 0);
        other._onConveyor.CopyTo(_onConveyor, 0);
        other._covers.CopyTo(_covers, 0);
        _slotCount = other._slotCount;
        ContainersLeft = other.ContainersLeft;
        BlocksOnConveyor = other.BlocksOnConveyor;
        IsJammed = other.IsJammed;
    }

    /// <summary>Collects every group of misplaced blocks that can be tapped.</summary>
    public void CollectMoves(List<Move> into)
    {
        into.Clear();
        if (FreeSlots == 0 || IsJammed)
            return;
        var mark = ++_lastSeen;
        for (var i = 0; i < _plan.Containers.Length; i++)
        {
            if (!IsOpen(i))
                continue;
            ref readonly var container = ref _plan.Containers[i];
            for (var cell = container.First; cell < container.First + container.Count; cell++)
            {
                if (!IsMisplaced(cell) || _seen[cell] == mark)
                    continue;
                _group.Clear();
                Spread(cell, mark);
                into.Add(new(cell, _blocks[cell], _group.Count));
            }
        }
    }

    public void Tap(in Move move)
    {
        _group.Clear();
        Spread(move.Cell, ++_lastSeen);
        var count = Math.Min(_group.Count, FreeSlots);
        _lastCount = count;
        for (var i = 0; i < count; i++)
            _blocks[_group[i]] = 0;
        _onConveyor[move.Kind] += (byte)count;
        BlocksOnConveyor += count;
        DependedOnTiming = _hasOpened = false;
        IsJammed = SlotsFor(move.Kind) <= 0;
        if (IsJammed)
            return;
        Settle();
        IsJammed = _onConveyor[move.Kind] > SlotsFor(move.Kind);
    }

    /// <summary>Counts the free cells that accept a kind of block.</summary>
    public int CountPlaces(byte kind)
    {
        var count = 0;
        for (var i = 0; i < _plan.Containers.Length; i++)
            if (IsOpen(i))
                count += CountPlaces(_plan.Containers[i], kind);
        return count;
    }

    /// <summary>An estimate of the distance to the goal.</summary>
    public int Disorder
    {
        get
        {
            var sum = 3 * BlocksOnConveyor + 2 * ContainersLeft;
            for (var cell = 0; cell < _blocks.Length; cell++)
                if (_blocks[cell] != Gone && _blocks[cell] != _plan.Targets[cell])
                    sum += 2;
            return sum;
        }
    }

    public ulong Hash
    {
        get
        {
            var hash = 14695981039346656037;
            foreach (var block in _blocks)
                hash = (hash ^ block) * 1099511628211;
            return hash;
        }
    }

    /// <summary>The kind of block in a cell, or 0 if it is empty or its container is gone.</summary>
    public byte this[int cell] => _blocks[cell] == Gone ? (byte)0 : _blocks[cell];

    bool IsOpen(int container) => _covers[container] == 0;

    bool IsMisplaced(int cell) => _blocks[cell] != 0 && _blocks[cell] != Gone && _blocks[cell] != _plan.Targets[cell];

    void Spread(int cell, int mark)
    {
        _seen[cell] = mark;
        _group.Add(cell);
        foreach (var next in _plan.Neighbours[cell])
            if (_seen[next] != mark && _blocks[next] == _blocks[cell] && IsMisplaced(next))
                Spread(next, mark);
    }

    /// <summary>Counts the slots available to a kind, assuming that others avoid their reserved slots.</summary>
    int SlotsFor(byte kind)
    {
        var open = _slotCount;
        for (var other = 1; other < _onConveyor.Length; other++)
            if (other != kind)
                open -= _onConveyor[other] + _plan.ReservedSlots[other];
        return open;
    }

    void Settle()
    {
        for (var i = 0; i < _plan.Containers.Length; i++)
            if (_plan.Containers[i].IsCrate)
                TryLeave(i);
        for (var hasMoved = true; hasMoved; )
        {
            hasMoved = false;
            for (byte kind = 1; kind < _onConveyor.Length; kind++)
                if (_onConveyor[kind] > 0)
                    hasMoved |= Deliver(kind);
        }
    }

    bool Deliver(byte kind)
    {
        if (_hasOpened)
            DependedOnTiming |= IsContested(kind);
        var hasMoved = false;
        for (var i = 0; i < _plan.Containers.Length && _onConveyor[kind] > 0; i++)
        {
            if (!IsOpen(i) || !Fill(_plan.Containers[i], kind))
                continue;
            hasMoved = true;
            TryLeave(i);
        }
        return hasMoved;
    }

    /// <summary>Whether several containers compete for too few blocks on the conveyor.</summary>
    bool IsContested(byte kind)
    {
        var (wanted, containers) = (0, 0);
        for (var i = 0; i < _plan.Containers.Length; i++)
        {
            if (!IsOpen(i) || CountPlaces(_plan.Containers[i], kind) is not (> 0 and var places))
                continue;
            wanted += places;
            containers++;
        }
        return containers > 1 && wanted > _onConveyor[kind];
    }

    int CountPlaces(in PlannedContainer container, byte kind)
    {
        var count = 0;
        for (var cell = container.First; cell < container.First + container.Count; cell++)
            if (_blocks[cell] == 0 && _plan.Targets[cell] == kind)
                count++;
        return count;
    }

    bool Fill(in PlannedContainer container, byte kind)
    {
        var before = _onConveyor[kind];
        for (var cell = container.First; cell < container.First + container.Count && _onConveyor[kind] > 0; cell++)
        {
            if (_blocks[cell] != 0 || _plan.Targets[cell] != kind)
                continue;
            _blocks[cell] = kind;
            _onConveyor[kind]--;
            BlocksOnConveyor--;
        }
        return _onConveyor[kind] < before;
    }

    void TryLeave(int index)
    {
        ref readonly var container = ref _plan.Containers[index];
        if (!IsOpen(index))
            return;
        for (var cell = container.First; cell < container.First + container.Count; cell++)
            if (_blocks[cell] != _plan.Targets[cell])
                return;
        Array.Fill(_blocks, Gone, container.First, container.Count);
        _covers[index] = Gone;
        ContainersLeft--;
        foreach (var below in container.Covers)
            if (--_covers[below] == 0)
                _hasOpened = true;
    }
}
