using System.Numerics;
using Kernel.Animations;

namespace Game.Meta.Building;

sealed class MetaConveyorSegmentModel(int id, SegmentData data, Vector3 position) : IGraphModel
{
    public int ID => id;
    public SegmentType Type => data.Type;

    /// <summary>Degrees about the vertical axis.</summary>
    public float Rotation => data.Rotation == SegmentRotation.E270 ? -90 : 90 * (int)data.Rotation;
    public Vector3 Position { get; set; } = position;
    public List<RoutSection> Sections { get; } = [];

    public RoutSection? GetNextPath(int inputId)
    {
        foreach (var section in Sections)
            if (section.InputModel.ID == inputId)
                return section;
        return null;
    }

    public RoutSection? GetPrevPath(int outputId) => Sections.Find(section => section.OutputModel.ID == outputId);
}

/// <summary>The path through one segment, from the previous segment to the next.</summary>
sealed record RoutSection(
    MetaConveyorSegmentModel Current,
    MetaConveyorSegmentModel InputModel,
    MetaConveyorSegmentModel OutputModel
)
{
    public int OwnerID => Current.ID;
    public int InputSegmentId => InputModel.ID;
    public int OutputSegmentId => OutputModel.ID;

    /// <summary>Equally spaced points in world space.</summary>
    public Vector3[] Path { get; private set; } = [];
    public float Length { get; private set; }

    public void CalculatePath(Vector3[] points)
    {
        Path = points;
        Length = points.Zip(points.Skip(1), Vector3.Distance).Sum();
    }

    /// <summary>Returns the section that the output segment continues this one with.</summary>
    public RoutSection GetNextSection() => OutputModel.GetNextPath(OwnerID)!;

    /// <summary>Returns the section of the input segment that leads to this one.</summary>
    public RoutSection GetPrevSection() => InputModel.GetPrevPath(OwnerID)!;

    public Vector3 EvaluatePosition(float progress)
    {
        var at = Math.Clamp(progress, 0, 1) * (Path.Length - 1);
        var index = Math.Min((int)at, Path.Length - 2);
        return Vector3.Lerp(Path[index], Path[index + 1], at - index);
    }
}

/// <summary>Something that rides the loop.</summary>
abstract class MetaConveyorRider(int id, RoutSection section) : IGraphModel
{
    public int ID => id;
    public RoutSection Section { get; private set; } = section;

    /// <summary>The id of the segment that it is on.</summary>
    public int OwnerID => Section.OwnerID;

    /// <summary>The position in the section, from 0 to 1. It is negative until the rider has started.</summary>
    public float Progress { get; set; }
    public Vector3 Position { get; private set; }
    public Vector3 PrevPosition { get; private set; }

    /// <param name="delta">The distance in sections.</param>
    public void Advance(float delta)
    {
        for (Progress += delta; Progress >= 1; Progress--)
            Section = Section.GetNextSection();
        PrevPosition = Position;
        Position = Section.EvaluatePosition(Progress);
    }
}

/// <param name="randomUnloadSegment">The id of the segment at which this slot releases its blocks.</param>
sealed class MetaConveyorSlotModel(int id, RoutSection section, int randomUnloadSegment)
    : MetaConveyorRider(id, section)
{
    public int RandomUnloadSegment => randomUnloadSegment;
    public BlockModel? Block { get; set; }
    public bool IsEmpty => Block == null;
}

sealed class MetaConveyorArrowModel(int id, RoutSection section) : MetaConveyorRider(id, section);

/// <summary>The stack in which won blocks wait for a slot.</summary>
sealed class MetaBuildingLoaderModel(int id) : IGraphModel
{
    readonly List<BlockModel> _queue = [];

    public int ID => id;
    public IReadOnlyList<BlockModel> Queue => _queue;
    public bool Any => _queue.Count > 0;

    public void Enqueue(BlockModel block) => _queue.Add(block);

    public BlockModel? Peek() => Any ? _queue[0] : null;

    public BlockModel? Dequeue()
    {
        var block = Peek();
        if (block != null)
            Remove(block);
        return block;
    }

    public void Remove(BlockModel block) => _queue.Remove(block);

    public void Clear() => _queue.Clear();
}
