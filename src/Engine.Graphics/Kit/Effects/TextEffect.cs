using System.Numerics;

namespace Engine.Graphics;

/// <summary>One glyph of a label, in the label's space: the origin is its center and y points up.</summary>
/// <param name="Center">The center of the glyph's bounds.</param>
/// <param name="Baseline">The y of the line it stands on.</param>
/// <param name="IsJoined">Whether its script joins letters, so that it must not be moved as a rigid piece.</param>
public readonly record struct Glyph(Vector2 Center, float Baseline, bool IsJoined);

/// <summary>
/// Changes how the <see cref="Label"/> on the same object is drawn. The result is baked when the text or a setting
/// changes, not every frame.
/// </summary>
public abstract class TextEffect : Component
{
    /// <summary>Whether the effect applies. If not, the label shows its plain text.</summary>
    public bool IsOn
    {
        get;
        set => Change(ref field, value);
    } = true;

    internal int Version { get; private set; }

    /// <summary>The size of the label when it was last drawn.</summary>
    protected Vector2 LabelSize { get; private set; }

    /// <summary>Bakes the text again before it is next drawn.</summary>
    public void SetDirty() => Version++;

    /// <summary>Returns where a point of a glyph's outline is drawn.</summary>
    public virtual Vector2 Move(Vector2 point, in Glyph glyph) => point;

    internal virtual void Prepare(Text text, Vector2 labelSize) => Change(labelSize);

    /// <summary>Returns whether the character at an index, in reading order, is drawn.</summary>
    internal virtual bool Shows(int character) => true;

    protected void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        SetDirty();
    }

    void Change(Vector2 labelSize)
    {
        if (LabelSize != labelSize)
            SetDirty();
        LabelSize = labelSize;
    }
}
