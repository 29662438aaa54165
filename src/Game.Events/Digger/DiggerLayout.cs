namespace Game.Events.Digger;

/// <summary>The gems and bonuses of a stage, placed at random: the largest gems first, the bonuses last.</summary>
sealed record DiggerLayout(Dictionary<string, DiggerFieldObjectData> Objects, int Attempts)
{
    public const int GENERATION_LIMIT = 30;

    /// <returns><c>null</c> if every attempt ran out of room.</returns>
    public static DiggerLayout? Of(DiggerBalance balance, DiggerStageConfig stage, Random random)
    {
        for (var attempt = 1; attempt <= GENERATION_LIMIT; attempt++)
            if (TryPlaceAll(balance, stage, random) is { } objects)
                return new(objects, attempt);
        return null;
    }

    /// <summary>Lays out the first stage with a fixed seed. A balance for which this fails is refused.</summary>
    public static DiggerLayout? OfLastResort(DiggerBalance balance) => Of(balance, balance.MainStages[0], new(0));

    static Dictionary<string, DiggerFieldObjectData>? TryPlaceAll(
        DiggerBalance balance,
        DiggerStageConfig stage,
        Random random
    )
    {
        Dictionary<string, DiggerFieldObjectData> objects = [];
        HashSet<Position2Int> taken = [];
        foreach (var size in stage.FieldGems.Select(gem => gem.Size).OrderByDescending(size => size.X * size.Y))
            if (!TryPlace("gem", DiggerFieldObjectType.Gem, size))
                return null;
        for (var i = 0; i < stage.BonusCount; i++)
            if (!TryPlace("bonus", DiggerFieldObjectType.Bonus, Position2Int.One))
                return null;
        return objects;

        bool TryPlace(string prefix, DiggerFieldObjectType type, Position2Int size)
        {
            var free = (stage.FieldSize - size + Position2Int.One)
                .Cells()
                .Where(corner => !size.Cells().Any(cell => taken.Contains(corner + cell)))
                .ToList();
            if (free.Count == 0)
                return false;
            var position = free[random.Next(free.Count)];
            var kinds = balance.GetKinds(type, size);
            var kind = kinds[random.Next(kinds.Count)];
            var data = new DiggerFieldObjectData($"{prefix}_{objects.Count}", kind.ID, position, size, type);
            objects.Add(data.Key, data);
            taken.UnionWith(data.Cells());
            return true;
        }
    }
}
