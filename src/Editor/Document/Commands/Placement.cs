/*
 * Gives commands and tools one way to read and write the position, layer and rotation of records
 * that store them differently. Each method switches on the record's runtime type, and each setter
 * writes through the LevelEdit it is given. A container has no separate layer value: its layer is
 * the negated Z of its position, so the position and layer setters each have to preserve the
 * other's part. Reading the position of an unlisted kind throws, whereas the setters do nothing
 * for a kind they do not list.
 */
namespace Editor.Document;

/// <summary>Reads and writes where an object lies, whatever its kind.</summary>
static class Placement
{
    public static Vector2 GetPosition(this ObjectData record) =>
        record switch
        {
            ContainerData container => container.Position.AsVector2(),
            GeneratorData generator => generator.Position,
            FigureGeneratorData generator => generator.Position,
            CurtainData curtain => curtain.Position,
            TowerData tower => tower.Position,
            PictureBoxData box => box.Position,
            ConveyorSegmentData segment => segment.Position,
            _ => throw new ArgumentException($"{record.GetType().Name} has no position", nameof(record)),
        };

    /// <summary>Returns the layer, or <c>null</c> for an object that belongs to none.</summary>
    public static int? GetLayer(this ILevelRecord record) =>
        record switch
        {
            ContainerData { Generator: false } container => (int)MathF.Abs(container.Position.Z),
            GeneratorData generator => generator.Layer,
            FigureGeneratorData generator => generator.Layer,
            CurtainData curtain => curtain.Layer,
            _ => null,
        };

    /// <summary>Returns the rotation in degrees, or <c>null</c> for an object that cannot be turned freely.</summary>
    public static float? GetRotation(this ObjectData record) =>
        record switch
        {
            ContainerData container => container.Rotation,
            FigureGeneratorData generator => generator.Rotation,
            _ => null,
        };

    /// <summary>Moves an object. The position is rounded, so that sums of grid steps stay short in the file.</summary>
    public static void SetPosition(this LevelEdit edit, ObjectData record, Vector2 position)
    {
        // Rounding ahead of the switch gives every kind the same precision.
        position = position.Rounded();
        switch (record)
        {
            case ContainerData container:
                // Z carries the layer, so it is copied from the present position; a move in the
                // plane must not change the layer.
                edit.Set(container, c => c.Position, new(position, container.Position.Z));
                break;
            case GeneratorData generator:
                edit.Set(generator, g => g.Position, position);
                break;
            case FigureGeneratorData generator:
                edit.Set(generator, g => g.Position, position);
                break;
            case CurtainData curtain:
                edit.Set(curtain, c => c.Position, position);
                break;
            case TowerData tower:
                edit.Set(tower, t => t.Position, position);
                break;
            case PictureBoxData box:
                edit.Set(box, b => b.Position, position);
                break;
            case ConveyorSegmentData segment:
                edit.Set(segment, s => s.Position, position);
                break;
        }
    }

    /// <summary>
    /// Towers, picture boxes and conveyor segments match no case and stay unchanged, so a mixed
    /// selection can be passed without filtering it first.
    /// </summary>
    public static void SetLayer(this LevelEdit edit, ObjectData record, int layer)
    {
        switch (record)
        {
            case ContainerData container:
                // Layer 3 is stored as Z = -3, and GetLayer turns it back into 3 by taking the
                // absolute value. X and Y are kept.
                edit.Set(container, c => c.Position, container.Position with { Z = -layer });
                break;
            case GeneratorData generator:
                edit.Set(generator, g => g.Layer, layer);
                break;
            case FigureGeneratorData generator:
                edit.Set(generator, g => g.Layer, layer);
                break;
            case CurtainData curtain:
                edit.Set(curtain, c => c.Layer, layer);
                break;
        }
    }

    /// <summary>
    /// Stores the degrees as given, without wrapping them into one turn. Records other than
    /// containers and figure generators are left alone.
    /// </summary>
    public static void SetRotation(this LevelEdit edit, ObjectData record, float degrees)
    {
        if (record is ContainerData container)
            edit.Set(container, c => c.Rotation, degrees);
        else if (record is FigureGeneratorData generator)
            edit.Set(generator, g => g.Rotation, degrees);
    }

    /// <summary>
    /// Keeps four decimals for each axis, so 1.20004 becomes 1.2 and 1.20006 becomes 1.2001.
    /// </summary>
    public static Vector2 Rounded(this Vector2 position) => new(MathF.Round(position.X, 4), MathF.Round(position.Y, 4));
}
