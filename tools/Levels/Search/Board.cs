namespace Levels.Search;

/// <summary>The group of blocks that a tap picks up.</summary>
readonly record struct Move(int Cell, byte Kind, int Count);

/// <summary>
/// A fast model of a level between taps, after all deliverable blocks have arrived. Its results are verified
/// in the real game.
/// </summary>
sealed class Board
{
    readonly BoardPlan _plan;
    readonly BoardState _state;
    readonly Scratch _scratch;
    readonly int _slotCount;

    /// <summary>Whether it shows only what a player can foresee: mysteries that open are still unknown.</summary>
    bool _isImagined;
    bool _hasOpened,
        _hasChanged;

    public Board(BoardPlan plan, int slotCount)
        : this(plan, slotCount, plan.Start.Copy(), new(plan.CellIds.Length))
    {
        RevealOpenMysteries();
        if (BlocksOnConveyor > 0)
            Settle();
    }

    /// <summary>Copies a board. The two must stay on one thread.</summary>
    public Board(Board other)
        : this(other._plan, other._slotCount, other._state.Copy(), other._scratch) =>
        (_isImagined, IsJammed) = (other._isImagined, other.IsJammed);

    Board(BoardPlan plan, int slotCount, BoardState state, Scratch scratch) =>
        (_plan, _slotCount, _state, _scratch) = (plan, slotCount, state, scratch);

    public int ContainersLeft => _state.ContainersLeft;
    public int BlocksOnConveyor => _state.BlocksOnConveyor;
    public bool IsWon => ContainersLeft == 0;

    /// <summary>Whether a block waits for a conveyor slot that can never become free.</summary>
    public bool IsJammed { get; private set; }

    /// <summary>Whether the outcome of the last move depended on timing. Solutions avoid such moves.</summary>
    public bool DependedOnTiming { get; private set; }

    public int FreeSlots => _slotCount - BlocksOnConveyor;

    /// <summary>Whether a player sees that the level cannot be won any more.</summary>
    public bool IsLost => !IsWon && (IsJammed || FreeSlots <= 0 || HasExploded || IsStuck);

    /// <summary>The cells whose blocks the last tap on this board or a copy took, starting with the tapped one.</summary>
    public IReadOnlyList<int> LastTaken => _scratch.Group;

    public ulong Hash => _state.Hash;

    /// <summary>The kind of block in a cell, or 0 if it is empty or its container is gone.</summary>
    public byte this[int cell] => (byte)(_state.Blocks[cell] & BoardState.Unknown);

    public bool HasLeft(int part) => _state.Obstacles[part].HasLeft != 0;

    public void CopyFrom(Board other)
    {
        _state.CopyFrom(other._state);
        (_isImagined, IsJammed) = (other._isImagined, other.IsJammed);
    }

    /// <summary>Copies the board as a player imagines it, without what they cannot know.</summary>
    public Board Imagine()
    {
        if (!_scratch.Spares.TryPop(out var copy))
            copy = new(this);
        copy.CopyFrom(this);
        copy._isImagined = true;
        return copy;
    }

    /// <summary>Keeps an imagined board for <see cref="Imagine"/> to use again.</summary>
    public void Release() => _scratch.Spares.Push(this);

    /// <summary>Collects every group of misplaced blocks that can be tapped.</summary>
    /// <param name="borrows">Whether to add groups of correct blocks that are lacking elsewhere.</param>
    public void CollectMoves(List<Move> into, bool borrows = false)
    {
        into.Clear();
        if (FreeSlots <= 0 || IsJammed || HasExploded)
            return;
        var seen = _scratch.Seen;
        var mark = ++_scratch.LastMark;
        for (var i = 0; i < _plan.Parts.Length; i++)
        {
            if (!IsOpen(i))
                continue;
            var part = _plan.Parts[i];
            for (var cell = part.First; cell < part.First + part.Count; cell++)
                if (seen[cell] != mark && IsLoose(cell) && !IsInstalled(cell))
                    AddMove(cell, mark, into);
        }
        if (!borrows)
            return;
        for (var i = 0; i < _plan.Parts.Length; i++)
        {
            var part = _plan.Parts[i];
            if (!part.Lends || !IsOpen(i))
                continue;
            for (var cell = part.First; cell < part.First + part.Count; cell++)
                if (seen[cell] != mark && IsLoose(cell) && IsInstalled(cell) && IsLackingOutside(part, cell))
                    AddMove(cell, mark, into);
        }
    }

    public void Tap(in Move move)
    {
        var group = _scratch.Group;
        group.Clear();
        Spread(move.Cell, ++_scratch.LastMark, !IsInstalled(move.Cell));
        if (group.Count > FreeSlots)
            group.RemoveRange(FreeSlots, group.Count - FreeSlots);
        DependedOnTiming = _hasOpened = false;
        for (var i = 0; i < group.Count; i++)
            Take(group[i]);
        for (var i = 0; i < group.Count; i++)
            Disturb(group[i]);
        if (_plan.HasChargedSprings)
            ReleaseSprings();
        MoveQueuesUp();
        if (_plan.HasPlague)
            GrowPlague();
        BurnFuses();
        IsJammed = CountSlotsFor(move.Kind) < 1;
        if (IsJammed)
            return;
        Settle();
        IsJammed = CountSlotsFor(move.Kind) < CountOnConveyor(move.Kind);
    }

    /// <summary>Counts the free cells that accept a kind of block.</summary>
    public int CountPlaces(byte kind)
    {
        if (kind >= BoardState.Unpainted)
            return 0;
        var count = 0;
        foreach (var index in _plan.Takers[kind])
            if (IsOpen(index))
                count += CountPlaces(_plan.Parts[index], kind);
        return count;
    }

    /// <summary>An estimate of the distance to the goal.</summary>
    public int Disorder
    {
        get
        {
            var sum = 3 * BlocksOnConveyor + 2 * ContainersLeft;
            var blocks = _state.Blocks;
            var locks = _state.Locks;
            var obstacles = _state.Obstacles;
            for (var i = 0; i < _plan.Parts.Length; i++)
            {
                var part = _plan.Parts[i];
                if (obstacles[i].HasLeft != 0)
                    continue;
                for (var cell = part.First; cell < part.First + part.Count; cell++)
                {
                    if (blocks[cell] != _plan.Targets[cell])
                        sum += 2;
                    if (locks[cell] == CellLock.Plague)
                        sum += 3;
                }
            }
            return sum;
        }
    }

    /// <summary>The number of bombs that are ticking.</summary>
    public int BurningFuses
    {
        get
        {
            var count = 0;
            foreach (var bomb in _plan.Bombs)
                if (IsAwake(bomb) && !IsDefused(bomb))
                    count++;
            return count;
        }
    }

    /// <summary>Whether a bomb has waited too long.</summary>
    bool HasExploded
    {
        get
        {
            var fuses = _state.Fuses;
            for (var i = 0; i < fuses.Length; i++)
                if (fuses[i] == 0 && !IsDefused(_plan.Bombs[i]))
                    return true;
            return false;
        }
    }

    /// <summary>Whether the blocks within reach complete none of the open containers.</summary>
    bool IsStuck
    {
        get
        {
            Span<int> given = stackalloc int[_plan.KindCount + 1];
            var blocks = _state.Blocks;
            var onConveyor = _state.OnConveyor;
            for (var kind = 0; kind < given.Length; kind++)
                given[kind] = onConveyor[kind];
            for (var i = _state.Painted; i < _plan.Paint.Length; i++)
                given[_plan.Paint[i]]++;
            for (var i = 0; i < _plan.Parts.Length; i++)
            {
                var part = _plan.Parts[i];
                if (!_state.Obstacles[i].IsOpen || part.Count == 0)
                    continue;
                if (part.Role != PartRole.Container && HasBlocks(part))
                    return false; // Emptying it frees something, or more follows.
                if (HoldsKey(part))
                    return false;
                foreach (var block in blocks.AsSpan(part.First, part.Count))
                    if (block is > 0 and < BoardState.Unpainted)
                        given[block]++;
                    else if (block is not (0 or BoardState.Unpainted))
                        return false;
            }
            Span<int> wanted = stackalloc int[given.Length];
            for (var i = 0; i < _plan.Parts.Length; i++)
            {
                var part = _plan.Parts[i];
                if (part.Role != PartRole.Container || !_state.Obstacles[i].IsOpen)
                    continue;
                wanted.Clear();
                var isPossible = true;
                for (var cell = part.First; isPossible && cell < part.First + part.Count; cell++)
                    isPossible = ++wanted[_plan.Targets[cell]] <= given[_plan.Targets[cell]];
                if (isPossible)
                    return false;
            }
            return true;
        }
    }

    bool HoldsKey(BoardPart part)
    {
        if (_plan.KeyKinds.Length == 0)
            return false;
        foreach (var key in _plan.KeyOnCell.AsSpan(part.First, part.Count))
            if (key >= 0 && _state.Keys[_plan.WaitingKeyCount + key] != 0)
                return true;
        return false;
    }

    bool HasBlocks(BoardPart part) => _state.Blocks.AsSpan(part.First, part.Count).ContainsAnyExcept((byte)0);

    bool IsOpen(int part) => _state.Obstacles[part].IsOpen && BlocksOnConveyor >= _plan.Parts[part].Buttons;

    bool IsLoose(int cell) =>
        _state.Locks[cell] == CellLock.None && _state.Blocks[cell] is > 0 and <= BoardState.Unpainted;

    bool IsInstalled(int cell) => _state.Blocks[cell] == _plan.Targets[cell];

    /// <summary>Whether another container has a free cell for the block.</summary>
    bool IsLackingOutside(BoardPart part, int cell) =>
        CountPlaces(_state.Blocks[cell]) > CountPlaces(part, _state.Blocks[cell]);

    void AddMove(int cell, int mark, List<Move> into)
    {
        _scratch.Group.Clear();
        Spread(cell, mark, !IsInstalled(cell));
        into.Add(new(cell, _state.Blocks[cell], _scratch.Group.Count));
    }

    /// <summary>Collects the blocks that a tap takes. A misplaced block takes only misplaced ones along.</summary>
    void Spread(int cell, int mark, bool onlyMisplaced)
    {
        _scratch.Seen[cell] = mark;
        _scratch.Group.Add(cell);
        foreach (var next in _plan.Neighbors[cell])
            if (
                _scratch.Seen[next] != mark
                && _state.Blocks[next] == _state.Blocks[cell]
                && _state.Locks[next] == CellLock.None
                && !(onlyMisplaced && IsInstalled(next))
            )
                Spread(next, mark, onlyMisplaced);
    }

    void Take(int cell)
    {
        _state.Load(_state.Blocks[cell], _plan);
        _state.Blocks[cell] = 0;
        ReleaseKey(cell);
    }

    /// <summary>Opens the boxes and destroys the plague next to an emptied cell.</summary>
    void Disturb(int cell)
    {
        foreach (var next in _plan.Neighbors[cell])
            if (_state.Locks[next] is CellLock.Box or CellLock.Plague)
            {
                _state.Locks[next] = CellLock.None;
                Expose(next);
            }
    }

    /// <summary>The game shows mysteries that nothing covers as the level starts.</summary>
    void RevealOpenMysteries()
    {
        for (var i = 0; i < _plan.Parts.Length; i++)
            if (_state.Obstacles[i].IsOpen)
                for (var cell = _plan.Parts[i].First; cell < _plan.Parts[i].First + _plan.Parts[i].Count; cell++)
                    if (_state.Locks[cell] == CellLock.None)
                        _state.Blocks[cell] &= unchecked((byte)~BoardState.Secret);
    }

    /// <summary>Lets the springs jump that are open from the start. They wait for the first tap.</summary>
    void ReleaseSprings()
    {
        for (var i = 0; i < _plan.Parts.Length; i++)
            if (_state.Obstacles[i].IsOpen)
                ExposeAll(_plan.Parts[i]);
    }

    void MoveQueuesUp()
    {
        foreach (var index in _plan.Queues)
        {
            var queue = _plan.Parts[index];
            for (var row = queue.First; row < queue.First + queue.Count; row += queue.RowLength)
                MoveUp(row, queue.RowLength);
        }
    }

    void MoveUp(int row, int length)
    {
        var blocks = _state.Blocks.AsSpan(row, length);
        var front = 0;
        for (var i = 0; i < length; i++)
        {
            if (blocks[i] == 0)
                continue;
            (blocks[front], blocks[i]) = (blocks[i], front == i ? blocks[i] : (byte)0);
            front++;
        }
        for (var cell = row; cell < row + length; cell++)
            if (_state.Locks[cell] == CellLock.None)
                Expose(cell);
    }

    /// <summary>Lets the plague of each open container grow by one cell, which leaves at least one block free.</summary>
    void GrowPlague()
    {
        for (var i = 0; i < _plan.Parts.Length; i++)
        {
            if (!IsOpen(i))
                continue;
            var part = _plan.Parts[i];
            for (var cell = part.First; cell < part.First + part.Count; cell++)
                if (_state.Locks[cell] == CellLock.Plague && FindPrey(cell) is >= 0 and var prey)
                {
                    _state.Locks[prey] = CellLock.Plague;
                    break;
                }
        }
    }

    int FindPrey(int cell)
    {
        foreach (var next in _plan.Neighbors[cell])
            if (IsLoose(next) && Array.Exists(_plan.Neighbors[next], IsLoose))
                return next;
        return -1;
    }

    void BurnFuses()
    {
        var fuses = _state.Fuses;
        for (var i = 0; i < fuses.Length; i++)
            if (fuses[i] > 0 && IsAwake(_plan.Bombs[i]))
                fuses[i]--;
    }

    bool IsAwake(BoardBomb bomb) => _state.Obstacles[bomb.Part] is { IsOpen: true } or { HasLeft: 1 };

    bool IsDefused(BoardBomb bomb) => bomb.Home < 0 || HasLeft(bomb.Home);

    /// <summary>Counts the slots available to a kind, assuming that others avoid their reserved slots.</summary>
    int CountSlotsFor(byte kind)
    {
        var open = _slotCount;
        var onConveyor = _state.OnConveyor;
        if (kind < BoardState.Unpainted)
            for (var other = 0; other < onConveyor.Length; other++)
                if (other != kind)
                    open -= onConveyor[other] + _plan.ReservedSlots[other];
        return open;
    }

    int CountOnConveyor(byte kind) => kind < BoardState.Unpainted ? _state.OnConveyor[kind] : 0;

    void Settle()
    {
        do
        {
            _hasChanged = false;
            foreach (var index in _plan.Emptied)
                TryLeave(index);
            for (byte kind = 1; kind <= _plan.KindCount; kind++)
                if (_state.OnConveyor[kind] > 0)
                    Deliver(kind);
        } while (_hasChanged);
    }

    void Deliver(byte kind)
    {
        if (_hasOpened)
            DependedOnTiming |= IsContested(kind);
        foreach (var index in _plan.Takers[kind])
        {
            if (!IsOpen(index) || !Fill(_plan.Parts[index], kind))
                continue;
            _hasChanged = true;
            RemoveTape(_plan.Parts[index]);
            TryLeave(index);
            if (_state.OnConveyor[kind] == 0)
                return;
        }
    }

    /// <summary>Whether several containers compete for too few blocks on the conveyor.</summary>
    bool IsContested(byte kind)
    {
        var (wanted, containers) = (0, 0);
        foreach (var index in _plan.Takers[kind])
        {
            if (!IsOpen(index) || CountPlaces(_plan.Parts[index], kind) is not (> 0 and var places))
                continue;
            wanted += places;
            containers++;
        }
        return containers > 1 && wanted > _state.OnConveyor[kind];
    }

    int CountPlaces(BoardPart part, byte kind)
    {
        var count = 0;
        for (var cell = part.First; cell < part.First + part.Count; cell++)
            if (_state.Blocks[cell] == 0 && _plan.Targets[cell] == kind && _state.Locks[cell] == CellLock.None)
                count++;
        return count;
    }

    bool Fill(BoardPart part, byte kind)
    {
        var blocks = _state.Blocks;
        var locks = _state.Locks;
        ref var waiting = ref _state.OnConveyor[kind];
        var before = waiting;
        for (var cell = part.First; cell < part.First + part.Count && waiting > 0; cell++)
        {
            if (blocks[cell] != 0 || _plan.Targets[cell] != kind || locks[cell] != CellLock.None)
                continue;
            blocks[cell] = kind;
            waiting--;
            _state.BlocksOnConveyor--;
        }
        return waiting < before;
    }

    /// <summary>Frees the taped cells of a container once all others hold their block.</summary>
    void RemoveTape(BoardPart part)
    {
        var locks = _state.Locks.AsSpan(part.First, part.Count);
        if (!locks.Contains(CellLock.Tape))
            return;
        for (var i = 0; i < locks.Length; i++)
            if (locks[i] != CellLock.Tape && !IsInstalled(part.First + i))
                return;
        for (var i = 0; i < locks.Length; i++)
            if (locks[i] == CellLock.Tape)
            {
                locks[i] = CellLock.None;
                Expose(part.First + i);
            }
    }

    void TryLeave(int index)
    {
        if (!_state.Obstacles[index].IsOpen || !IsComplete(index))
            return;
        var part = _plan.Parts[index];
        OpenLids(part);
        if (part.OtherSide >= 0 && !IsComplete(part.OtherSide))
        {
            _state.Obstacles[index].IsBack = 1;
            _state.Obstacles[part.OtherSide].IsBack = 0;
            TryOpen(part.OtherSide);
            return;
        }
        foreach (var other in part.Companions)
            if (!IsComplete(other) || _plan.Parts[other].OtherSide is >= 0 and var side && !IsComplete(side))
                return;
        _scratch.Leaving.Clear();
        foreach (var other in part.Companions)
        {
            Leave(other);
            if (_plan.Parts[other].OtherSide is >= 0 and var side)
                Leave(side);
        }
        if (part.IsContainer)
            Observe();
        Uncover();
        UseKeys();
    }

    bool IsComplete(int index)
    {
        var part = _plan.Parts[index];
        return _state.Blocks.AsSpan(part.First, part.Count).SequenceEqual(_plan.Targets.AsSpan(part.First, part.Count))
            && !_state.Locks.AsSpan(part.First, part.Count).ContainsAnyExcept(CellLock.None);
    }

    void Leave(int index)
    {
        ref var obstacles = ref _state.Obstacles[index];
        if (obstacles.HasLeft != 0)
            return;
        obstacles.HasLeft = 1;
        _scratch.Leaving.Add(index);
        var part = _plan.Parts[index];
        _state.Blocks.AsSpan(part.First, part.Count).Clear();
        for (var cell = part.First; cell < part.First + part.Count; cell++)
            ReleaseKey(cell);
        if (part.IsContainer)
            _state.ContainersLeft--;
    }

    /// <summary>Counts a departure on the ice and the curtains that were exposed before it.</summary>
    void Observe()
    {
        var obstacles = _state.Obstacles;
        for (var i = 0; i < obstacles.Length; i++)
            if (obstacles[i] is { Ice: > 0, IsExposed: true, Lid: 0 })
            {
                obstacles[i].Ice--;
                TryOpen(i);
            }
        foreach (var index in _scratch.Leaving)
            for (
                var cell = _plan.Parts[index].First;
                cell < _plan.Parts[index].First + _plan.Parts[index].Count;
                cell++
            )
                if (_plan.Targets[cell] != 0)
                    FeedCurtains(_plan.Targets[cell]);
    }

    void FeedCurtains(byte kind)
    {
        var missing = _state.Missing;
        var obstacles = _state.Obstacles;
        for (var i = 0; i < missing.Length; i++)
        {
            var target = _plan.CurtainTargets[i];
            if (missing[i] == 0 || !obstacles[target.Curtain].IsExposed || !target.Fits(_plan.Keys[kind]))
                continue;
            missing[i]--;
            return;
        }
    }

    /// <summary>Uncovers what lay under the parts that have left, and rolls up the curtains that are done.</summary>
    void Uncover()
    {
        for (var i = 0; i < _scratch.Leaving.Count; i++)
        {
            foreach (var below in _plan.Parts[_scratch.Leaving[i]].Covers)
            {
                _state.Obstacles[below].Covers--;
                TryOpen(below);
            }
            OpenLids(_plan.Parts[_scratch.Leaving[i]]);
            if (i == _scratch.Leaving.Count - 1)
                for (var target = 0; target < _plan.CurtainTargets.Length; target++)
                    if (IsCurtainDone(_plan.CurtainTargets[target].Curtain))
                        Leave(_plan.CurtainTargets[target].Curtain);
        }
    }

    bool IsCurtainDone(int curtain)
    {
        if (!_state.Obstacles[curtain].IsExposed)
            return false;
        for (var i = 0; i < _plan.CurtainTargets.Length; i++)
            if (_plan.CurtainTargets[i].Curtain == curtain && _state.Missing[i] > 0)
                return false;
        return true;
    }

    void OpenLids(BoardPart part)
    {
        foreach (var (other, bit) in part.Antennas)
            if ((_state.Obstacles[other].Lid & bit) != 0)
            {
                _state.Obstacles[other].Lid &= (byte)~bit;
                TryOpen(other);
            }
    }

    void ReleaseKey(int cell)
    {
        if (_plan.KeyOnCell[cell] is not (>= 0 and var key) || _state.Keys[_plan.WaitingKeyCount + key] == 0)
            return;
        _state.Keys[_plan.WaitingKeyCount + key] = 0;
        _state.Keys[_plan.KeyKinds[key]]++;
        UseKeys();
    }

    void UseKeys()
    {
        foreach (var index in _plan.LockOrder)
        {
            ref var obstacles = ref _state.Obstacles[index];
            if (obstacles.Locks == 0 || !obstacles.IsExposed)
                continue;
            for (var i = _plan.Parts[index].Locks.Length - 1; i >= 0; i--)
                if ((obstacles.Locks >> i & 1) != 0 && _state.Keys[_plan.Parts[index].Locks[i]] > 0)
                {
                    _state.Keys[_plan.Parts[index].Locks[i]]--;
                    obstacles.Locks &= (byte)~(1 << i);
                }
            TryOpen(index);
        }
    }

    void TryOpen(int index)
    {
        if (!_state.Obstacles[index].IsOpen)
            return;
        _hasOpened = _hasChanged = true;
        var part = _plan.Parts[index];
        if (part.Role == PartRole.TowerCell && _state.Locks[part.First] == CellLock.Covered)
            _state.Locks[part.First] = CellLock.None;
        ExposeAll(part);
    }

    void ExposeAll(BoardPart part)
    {
        for (var cell = part.First; cell < part.First + part.Count; cell++)
            if (_state.Locks[cell] == CellLock.None)
                Expose(cell);
    }

    /// <summary>Reveals the block in a cell that has become free, and lets it jump if it is on a spring.</summary>
    void Expose(int cell)
    {
        ref var block = ref _state.Blocks[cell];
        if ((block & BoardState.Secret) != 0)
            block = _isImagined ? BoardState.Unknown : (byte)(block & ~BoardState.Secret);
        if ((block & BoardState.Spring) == 0)
            return;
        block = (byte)(block & ~BoardState.Spring);
        Take(cell);
        Disturb(cell);
        _hasChanged = true;
    }

    /// <summary>Memory that is used again for every move.</summary>
    sealed class Scratch(int cells)
    {
        public int[] Seen { get; } = new int[cells];
        public int LastMark { get; set; }
        public List<int> Group { get; } = [];
        public List<int> Leaving { get; } = [];
        public Stack<Board> Spares { get; } = [];
    }
}
