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
        _riders,
        _covers;
    readonly int[] _seen;
    readonly List<int> _group = [];
    int _lastSeen,
        _seats;
    bool _hasOpened;

    public Board(BoardPlan plan, int seats)
    {
        _plan = plan;
        _seats = seats;
        _blocks = [.. plan.Blocks];
        _riders = new byte[plan.Kinds + 1];
        _covers = [.. plan.Trays.Select(tray => (byte)tray.CoveredBy)];
        _seen = new int[_blocks.Length];
        TraysLeft = plan.Trays.Length;
    }

    public Board(Board other)
        : this(other._plan, other._seats) => CopyFrom(other);

    public int TraysLeft { get; private set; }
    public int Riding { get; private set; }
    public bool IsWon => TraysLeft == 0;

    /// <summary>Whether a block waits for a conveyor slot that can never become free.</summary>
    public bool IsJammed { get; private set; }

    /// <summary>Whether the outcome of the last move depended on timing.</summary>
    public bool WasLeftToChance { get; private set; }

    public int FreeSeats => _seats - Riding;

    public void CopyFrom(Board other)
    {
        other._blocks.CopyTo(_blocks, 0);
        other._riders.CopyTo(_riders, 0);
        other._covers.CopyTo(_covers, 0);
        _seats = other._seats;
        TraysLeft = other.TraysLeft;
        Riding = other.Riding;
        IsJammed = other.IsJammed;
    }

    /// <summary>Collects every group of misplaced blocks that can be tapped.</summary>
    public void CollectMoves(List<Move> into)
    {
        into.Clear();
        if (FreeSeats == 0 || IsJammed)
            return;
        var mark = ++_lastSeen;
        for (var i = 0; i < _plan.Trays.Length; i++)
        {
            if (!IsOpen(i))
                continue;
            ref readonly var tray = ref _plan.Trays[i];
            for (var cell = tray.First; cell < tray.First + tray.Count; cell++)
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
        var count = Math.Min(_group.Count, FreeSeats);
        for (var i = 0; i < count; i++)
            _blocks[_group[i]] = 0;
        _riders[move.Kind] += (byte)count;
        Riding += count;
        WasLeftToChance = _hasOpened = false;
        IsJammed = SeatsFor(move.Kind) <= 0;
        if (IsJammed)
            return;
        Settle();
        IsJammed = _riders[move.Kind] > SeatsFor(move.Kind);
    }

    /// <summary>Counts the free cells that accept a kind of block.</summary>
    public int CountPlaces(byte kind)
    {
        var count = 0;
        for (var i = 0; i < _plan.Trays.Length; i++)
            if (IsOpen(i))
                count += CountPlaces(_plan.Trays[i], kind);
        return count;
    }

    /// <summary>An estimate of the distance to the goal.</summary>
    public int Disorder
    {
        get
        {
            var sum = 3 * Riding + 2 * TraysLeft;
            for (var cell = 0; cell < _blocks.Length; cell++)
                if (_blocks[cell] != Gone && _blocks[cell] != _plan.Wants[cell])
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

    bool IsOpen(int tray) => _covers[tray] == 0;

    bool IsMisplaced(int cell) => _blocks[cell] != 0 && _blocks[cell] != Gone && _blocks[cell] != _plan.Wants[cell];

    void Spread(int cell, int mark)
    {
        _seen[cell] = mark;
        _group.Add(cell);
        foreach (var next in _plan.Neighbours[cell])
            if (_seen[next] != mark && _blocks[next] == _blocks[cell] && IsMisplaced(next))
                Spread(next, mark);
    }

    /// <summary>Counts the slots available to a kind, assuming that others avoid their reserved slots.</summary>
    int SeatsFor(byte kind)
    {
        var open = _seats;
        for (var other = 1; other < _riders.Length; other++)
            if (other != kind)
                open -= _riders[other] + _plan.KeptSeats[other];
        return open;
    }

    void Settle()
    {
        for (var i = 0; i < _plan.Trays.Length; i++)
            if (_plan.Trays[i].IsCrate)
                TryLeave(i);
        for (var hasMoved = true; hasMoved; )
        {
            hasMoved = false;
            for (byte kind = 1; kind < _riders.Length; kind++)
                if (_riders[kind] > 0)
                    hasMoved |= Deliver(kind);
        }
    }

    bool Deliver(byte kind)
    {
        if (_hasOpened)
            WasLeftToChance |= IsContested(kind);
        var hasMoved = false;
        for (var i = 0; i < _plan.Trays.Length && _riders[kind] > 0; i++)
        {
            if (!IsOpen(i) || !Fill(_plan.Trays[i], kind))
                continue;
            hasMoved = true;
            TryLeave(i);
        }
        return hasMoved;
    }

    /// <summary>Whether several containers compete for too few blocks on the conveyor.</summary>
    bool IsContested(byte kind)
    {
        var (wanted, trays) = (0, 0);
        for (var i = 0; i < _plan.Trays.Length; i++)
        {
            if (!IsOpen(i) || CountPlaces(_plan.Trays[i], kind) is not (> 0 and var places))
                continue;
            wanted += places;
            trays++;
        }
        return trays > 1 && wanted > _riders[kind];
    }

    int CountPlaces(in Tray tray, byte kind)
    {
        var count = 0;
        for (var cell = tray.First; cell < tray.First + tray.Count; cell++)
            if (_blocks[cell] == 0 && _plan.Wants[cell] == kind)
                count++;
        return count;
    }

    bool Fill(in Tray tray, byte kind)
    {
        var before = _riders[kind];
        for (var cell = tray.First; cell < tray.First + tray.Count && _riders[kind] > 0; cell++)
        {
            if (_blocks[cell] != 0 || _plan.Wants[cell] != kind)
                continue;
            _blocks[cell] = kind;
            _riders[kind]--;
            Riding--;
        }
        return _riders[kind] < before;
    }

    void TryLeave(int index)
    {
        ref readonly var tray = ref _plan.Trays[index];
        if (!IsOpen(index))
            return;
        for (var cell = tray.First; cell < tray.First + tray.Count; cell++)
            if (_blocks[cell] != _plan.Wants[cell])
                return;
        Array.Fill(_blocks, Gone, tray.First, tray.Count);
        _covers[index] = Gone;
        TraysLeft--;
        foreach (var below in tray.Covers)
            if (--_covers[below] == 0)
                _hasOpened = true;
    }
}
