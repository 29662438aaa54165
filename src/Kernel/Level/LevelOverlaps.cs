using System.Numerics;
using Kernel.Containers;
using Kernel.Mechanics.Curtains;
using Kernel.Mechanics.Generators;
using Kernel.Mechanics.PhantomBoxes;
using Kernel.Mechanics.PictureBoxes;
using Kernel.Mechanics.Towers;

namespace Kernel.Level;

/// <summary>Derives from a level's positions what covers what, and which segments feed each container.</summary>
public static class LevelOverlaps
{
    const int WatchedSegments = 3;
    const float TowerCell = LevelModel.BLOCK_OFFSET;

    /// <summary>Replaces all derived lists of the level's records.</summary>
    public static void Compute(LevelData level)
    {
        ComputeCovering(level);
        ComputeTowerSlots(level);
        ComputeSegments(level);
    }

    /// <summary>Fills the lists of containers, curtains and spawn areas. Upper layers come first.</summary>
    public static void ComputeCovering(LevelData level)
    {
        foreach (var container in level.CellBlocks)
            container.CoveredIds.Clear();
        var pieces = Pieces(level).OrderByDescending(static piece => piece.Layer).ToList();
        foreach (var piece in pieces)
        {
            // A curtain also covers the containers of its own layer.
            var below = pieces.Where(other =>
                other.Layer < piece.Layer || other.Layer == piece.Layer && piece.IsCurtain && !other.IsCurtain
            );
            Fill(piece.CoveredIds, Meeting(below, piece.Rect).Select(static other => other.ID));
        }
        foreach (var generator in level.Generators)
        foreach (var area in generator.SpawnAreas)
            ComputeSpawnArea(level, generator, area, pieces);
    }

    /// <summary>Returns the ids of the segments from which something at a place takes blocks, nearest first.</summary>
    /// <remarks>
    /// Distances are rounded, so that equal ones keep the file's order. Places are rounded as a file holds them, so that the
    /// order is the same before and after a level is written.
    /// </remarks>
    public static IEnumerable<int> NearestSegments(LevelData level, Vector2 place, int count = WatchedSegments) =>
        level
            .ConveyorSegments.OrderBy(segment =>
                MathF.Round(Vector2.Distance(AsWritten(segment.Position), AsWritten(place)), 3)
            )
            .Take(count)
            .Select(static segment => segment.ID);

    static Vector2 AsWritten(Vector2 place) =>
        new((float)Math.Round((double)place.X, 3), (float)Math.Round((double)place.Y, 3));

    static void ComputeSpawnArea(
        LevelData level,
        GeneratorData generator,
        GeneratorSpawnAreaData area,
        List<Piece> pieces
    )
    {
        var layer = generator.Layer;
        var rect = new GeneratorSpawnAreaModel(area).CreateRect(generator.Position);
        var met = Meeting(pieces, rect).ToList();
        var inTheWay = met.Where(piece => piece.Layer == layer)
            .Concat(met.Where(piece => piece.Layer == layer + 1 && piece.Flips))
            .Select(static piece => piece.ID);
        if (layer <= 0)
            inTheWay = inTheWay.Concat(TowersMeeting(level, rect));
        var above = met.Where(piece => piece.Layer > layer).OrderBy(static piece => piece.Layer);
        Fill(area.CoveredIds, met.Where(piece => piece.Layer < layer).Select(static piece => piece.ID));
        Fill(area.OverlappedIds, inTheWay);
        Fill(area.OverlappedConIds, above.Select(static piece => piece.ID));
        Fill(area.SegmentIds, NearestSegments(level, rect.Center));
    }

    static void ComputeTowerSlots(LevelData level)
    {
        // Keeps rounding errors from joining cells that only share an edge.
        const float Reach = 0.999f;
        var slotsByTower = level.TowerSlots.ToLookup(static slot => slot.OwnerId);
        foreach (var tower in level.Towers)
        {
            var slots = slotsByTower[tower.ID].ToList();
            var ranks = slots
                .Index()
                .ToLookup(static slot => (slot.Item.Layer, slot.Item.Coord), static slot => slot.Index);
            var layers = slots.Select(static slot => slot.Layer).Distinct().OrderDescending().ToList();
            foreach (var slot in slots)
            {
                slot.CoveredIds.Clear();
                foreach (var layer in layers.Where(layer => layer < slot.Layer))
                {
                    var cell = (PlaceOf(tower, slot) - tower.Position - OffsetOf(tower, layer)) / TowerCell;
                    var covered =
                        from x in Around(cell.X)
                        from y in Around(cell.Y)
                        from rank in ranks[(layer, new(x, y))]
                        orderby rank
                        select slots[rank].ID;
                    slot.CoveredIds.AddRange(covered);
                }
            }
        }

        static IEnumerable<int> Around(float cell) =>
            Enumerable.Range((int)MathF.Floor(cell), 2).Where(near => MathF.Abs(near - cell) < Reach);
    }

    static void ComputeSegments(LevelData level)
    {
        foreach (var container in level.CellBlocks)
            container.AddObservationSegment(NearestSegments(level, container.Position.AsVector2()));
        var slotsByBox = level.PictureSlots.ToLookup(static slot => slot.OwnerId);
        foreach (var box in level.PictureBoxes)
        {
            var model = new PictureBoxModel(box);
            foreach (var slot in slotsByBox[box.ID])
                Fill(slot.SegmentIds, NearestSegments(level, model.GetPosition(slot.Coord.X, slot.Coord.Y), 1));
        }
    }

    /// <summary>Returns the containers on the field, and then the curtains.</summary>
    static IEnumerable<Piece> Pieces(LevelData level)
    {
        var sides = level.FlippingBoxes.ToLookup(static side => side.OwnerID);
        var phantoms = level.PhantomBoxes.ToLookup(static box => box.OwnerID);
        foreach (var record in level.CellBlocks)
        {
            if (record.Generator || sides[record.ID].Any(static side => !side.Master))
                continue;
            var container = new ContainerModel(record);
            foreach (var phantom in phantoms[record.ID])
                container.AddFeature(new PhantomBoxModel(phantom));
            yield return new(record.ID, container.Layer, container.CreateRect2D(false), record.CoveredIds)
            {
                Flips = sides.Contains(record.ID),
            };
        }
        foreach (var record in level.Curtains)
            yield return new(record.ID, record.Layer, new CurtainModel(record).CreateRect2D(false), record.CoveredIds)
            {
                IsCurtain = true,
            };
    }

    static IEnumerable<Piece> Meeting(IEnumerable<Piece> pieces, Rect2D rect) =>
        pieces.Where(piece => piece.Rect.Intersects(rect));

    /// <summary>Returns the ids of the towers whose bottom layer's bounds meet a rectangle.</summary>
    static IEnumerable<int> TowersMeeting(LevelData level, Rect2D rect)
    {
        foreach (var tower in level.Towers)
        {
            var cells = level
                .TowerSlots.Where(slot => slot.OwnerId == tower.ID && slot.Layer <= 0)
                .Select(slot => PlaceOf(tower, slot))
                .ToList();
            if (cells.Count == 0)
                continue;
            var (min, max) = (cells.Aggregate(Vector2.Min), cells.Aggregate(Vector2.Max));
            if (rect.Intersects(new((min + max) / 2, max.X - min.X + TowerCell, max.Y - min.Y + TowerCell)))
                yield return tower.ID;
        }
    }

    static Vector2 PlaceOf(TowerData tower, TowerSlotData slot) =>
        tower.Position + OffsetOf(tower, slot.Layer) + new Vector2(slot.Coord.X, slot.Coord.Y) * TowerCell;

    static Vector2 OffsetOf(TowerData tower, int layer) =>
        tower.TryFindLayerOffset(layer, out var offset) ? offset.Offset : default;

    static void Fill(List<int> list, IEnumerable<int> ids)
    {
        list.Clear();
        list.AddRange(ids);
    }

    sealed record Piece(int ID, int Layer, Rect2D Rect, List<int> CoveredIds)
    {
        public bool IsCurtain { get; init; }
        public bool Flips { get; init; }
    }
}
