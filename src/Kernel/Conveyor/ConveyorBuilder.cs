using Kernel.Level;

namespace Kernel.Conveyor;

/// <summary>Joins a level's segments into a conveyor and creates its slots, arrows and unloader.</summary>
sealed class ConveyorBuilder(LevelModel level)
{
    public static void Build(LevelModel level) => new ConveyorBuilder(level).Build();

    void Build()
    {
        var start = level.GetObjects<ConveyorSegmentModel>().FirstOrDefault(static segment => segment.Data.IsStart)
            ?? throw new InvalidDataException("[LevelModel] Can't find start of conveyor");
        var conveyor = new ConveyorContainer(level.GetNextInstanceId(), start, Join(start));
        level.Conveyor = conveyor;
        FindLoop(conveyor);
        foreach (var segment in conveyor.Loop)
            AddToLap(conveyor, segment);

        var path = start.Paths[0];
        for (var i = 0; i < level.AmountSlots; i++)
            conveyor.AddSlot(Add(new ConveyorSlotModel(level.GetNextInstanceId(), path)));
        AddSlotFeatures(conveyor);
        for (var i = 0; i < conveyor.Slots.Count / 2; i++)
            conveyor.AddArrow(Add(new ConveyorArrowModel(level.GetNextInstanceId(), path)));
        conveyor.Unloader = Add(new ConveyorUnloaderModel(level.GetNextInstanceId(), start));
    }

    T Add<T>(T model)
        where T : ObjectModel
    {
        if (model is ObjectDataModel withRecord)
            level.AddObject(withRecord);
        else
            level.AddLogicModel(model);
        return model;
    }

    /// <summary>Creates each segment's paths and returns the segments in breadth-first order.</summary>
    List<ConveyorSegmentModel> Join(ConveyorSegmentModel start)
    {
        var found = new List<ConveyorSegmentModel> { start };
        var seen = new HashSet<ConveyorSegmentModel> { start };
        var portalPairs = 0;
        for (var i = 0; i < found.Count; i++)
        {
            var segment = found[i];
            level.ConveyorConfig.TryFindSegmentSettings(segment.Data.Type, out var settings);
            if (settings!.PathSwitcher)
                level.AddFeature(new PathSwitcherModel(level.GetNextInstanceId(), segment));

            var partner = FindPartner(segment, ref portalPairs);
            foreach (var group in partner == null ? settings.Groups : settings.Groups.AsSpan(0, 1))
            {
                var (from, to) = (segment.Data.Links[group.X], segment.Data.Links[group.Y]);
                var leadsOut = partner != null && from.Type == SegmentLinkType.Portal;
                var input = leadsOut ? partner! : Segment(from);
                var output = partner != null && !leadsOut ? partner : Segment(to);
                segment.Paths.Add(new(segment, input, output, settings.CurveOf(group, segment.Data.Rotation)));
            }

            if (partner != null && seen.Add(partner))
                found.Add(partner);
            foreach (var link in segment.Data.Links)
            {
                if (partner != null && link.Type == SegmentLinkType.Portal)
                    continue;
                var next = Segment(link);
                if (seen.Add(next))
                    found.Add(next);
            }
        }
        return found;
    }

    ConveyorSegmentModel Segment(SegmentLink link) => Segment(link.LinkedId);

    ConveyorSegmentModel Segment(int id) =>
        level.TryGetObject<ConveyorSegmentModel>(id, out var segment)
            ? segment
            : throw new InvalidDataException(
                id == 0
                    ? "[LevelModel] The conveyor has an open end"
                    : $"[LevelModel] The conveyor leads to {id}, which is not a segment"
            );

    /// <summary>Returns the other end of a portal. Pairs get their colors in the order they are found.</summary>
    ConveyorSegmentModel? FindPartner(ConveyorSegmentModel segment, ref int portalPairs)
    {
        if (!segment.TryGetFeature<ConveyorPortalModel>(out var portal))
            return null;
        var partner = Segment(portal.LinkedSegmentID);
        if (!portal.IsPaired && partner.TryGetFeature<ConveyorPortalModel>(out var other))
        {
            portal.IsPaired = other.IsPaired = true;
            portal.ColorIndex = other.ColorIndex = portalPairs++;
        }
        return partner;
    }

    static void FindLoop(ConveyorContainer conveyor)
    {
        var segment = conveyor.StartSegment;
        do
        {
            conveyor.Loop.Add(segment);
            segment = Follow(segment.Paths[0]);
        } while (segment != conveyor.StartSegment && conveyor.Loop.Count < conveyor.Segments.Count);
        if (segment != conveyor.StartSegment)
            Log.Error("[LevelModel] Incorrect Segment Sequence");
    }

    /// <summary>Adds a segment, followed by the side branches that start at it.</summary>
    static void AddToLap(ConveyorContainer conveyor, ConveyorSegmentModel segment)
    {
        segment.Order = conveyor.Lap.Count;
        conveyor.Lap.Add(segment);
        foreach (var next in segment.Paths.Select(Follow))
            if (!conveyor.Loop.Contains(next) && !conveyor.Lap.Contains(next))
                AddToLap(conveyor, next);
    }

    static ConveyorSegmentModel Follow(SegmentPath path) =>
        path.OutputModel.GetNextPath(path.Current.ID) != null
            ? path.OutputModel
            : throw new InvalidDataException(
                $"[LevelModel] No path leads from segment {path.Current.ID} through segment {path.OutputSegmentId}"
            );

    /// <summary>Attaches the slot features, whose owner in the level file is a slot index.</summary>
    void AddSlotFeatures(ConveyorContainer conveyor)
    {
        foreach (var record in level.LevelData.GetAllConveyorSlotsFeatures())
        {
            if (record.OwnerID < 0 || record.OwnerID >= conveyor.Slots.Count)
                continue;
            var feature = (IFeatureSlave)record.ToModel()!;
            feature.OwnerID = conveyor.Slots[record.OwnerID].ID;
            level.AddFeature(feature);
        }
    }
}
