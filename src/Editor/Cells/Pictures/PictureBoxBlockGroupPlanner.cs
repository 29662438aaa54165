namespace Editor.Cells;

/// <summary>The sizes of the groups that the fill tool creates. The minimum never exceeds the maximum.</summary>
sealed class PictureBoxBlockFillSettings
{
    public const int MIN_VALUE = 1,
        DEFAULT_MAX = 15;

    public event Action? Changed;

    public int Min { get; private set; } = MIN_VALUE;
    public int Max { get; private set; } = DEFAULT_MAX;

    /// <summary>Whether each fill draws its maximum between the two limits.</summary>
    public bool RandomFill { get; private set; } = true;

    public void SetMin(int value) => Set(Math.Max(MIN_VALUE, value), Math.Max(Max, value), RandomFill);

    public void SetMax(int value) => Set(Math.Clamp(value, MIN_VALUE, Min), Math.Max(MIN_VALUE, value), RandomFill);

    public void SetRandomFill(bool isOn) => Set(Min, Max, isOn);

    void Set(int min, int max, bool isRandom)
    {
        if ((min, max, isRandom) == (Min, Max, RandomFill))
            return;
        Min = min;
        Max = max;
        RandomFill = isRandom;
        Changed?.Invoke();
    }
}

/// <summary>Chooses the slots of a picture that one fill gives misplaced blocks.</summary>
static class PictureBoxBlockGroupPlanner
{
    /// <summary>
    /// Grows a group from a slot, nearest first. It stays within <paramref name="max"/>, together with the blocks that
    /// it joins, and within what the picture still needs. A group below <paramref name="min"/> that joins none is dropped.
    /// </summary>
    public static List<PictureSlotModel> Plan(PictureSlotModel start, BlockKey key, int min, int max)
    {
        if (max <= 0 || !CanPlaceBlock(start, key))
            return [];
        max = Math.Max(min, max);
        var box = start.PictureModel;
        var capacity = GetRemainingBlocksCapacity(box, key);
        var planned = new HashSet<ISlot>();
        var groups = new GridBlockGroupAnalyzer(IsExtractableBlock, planned.Contains);
        var visited = new HashSet<ISlot>();
        var queue = new Queue<PictureSlotModel>([start]);
        while (planned.Count < capacity && queue.TryDequeue(out var slot))
            if (visited.Add(slot) && (CanPlaceBlock(slot, key) ? TryPlan(slot) : HasExtractableBlock(slot, key)))
                foreach (var next in box.GetNeighbor(slot).OrderBy(Distance))
                    queue.Enqueue((PictureSlotModel)next);
        var group = groups.CollectConnectedGroup(box, start, key);
        return group.Count >= min || group.Count > planned.Count
            ? [.. planned.OrderBy(Distance).Cast<PictureSlotModel>()]
            : [];

        bool TryPlan(ISlot slot)
        {
            planned.Add(slot);
            if (groups.CollectConnectedGroup(box, slot, key).Count <= max)
                return true;
            planned.Remove(slot);
            return false;
        }

        float Distance(ISlot slot)
        {
            var (x, y) = slot.LayoutPosition - start.LayoutPosition;
            return MathF.Sqrt(x * x + y * y);
        }
    }

    public static bool CanPlaceBlock(PictureSlotModel slot, BlockKey key) => !slot.AnyFeature && slot.SlotKey != key;

    public static bool IsExtractableBlock(ISlot slot, IBlock block) => !slot.IsMatch(block);

    public static bool HasExtractableBlock(ISlot slot, BlockKey key) =>
        slot.Block is IBlockColorFeature block && block.Key == key && IsExtractableBlock(slot, block);

    /// <summary>Returns how many more blocks of a kind the picture needs than already lie misplaced in it.</summary>
    public static int GetRemainingBlocksCapacity(PictureBoxModel box, BlockKey key) =>
        box.Slots.Count(slot => slot.SlotKey == key && !slot.HasInstalledBlock)
        - box.Slots.Count(slot => HasExtractableBlock(slot, key));
}
