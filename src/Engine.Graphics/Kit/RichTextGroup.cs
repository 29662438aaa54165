namespace Engine.Graphics;

/// <summary>Labels that share one font size: the smallest that any of them needs.</summary>
public sealed class RichTextGroup
{
    readonly List<Label> _labels = [];
    int _textVersion;

    /// <summary>The shared factor applied to each label's font size.</summary>
    internal float Scale { get; private set; } = 1;

    internal void Add(Label label) => _labels.Add(label);

    internal void Shrink(float scale)
    {
        if (scale < Scale)
            Change(scale);
    }

    /// <summary>Restores the full size after a label's text has changed.</summary>
    internal void Reset()
    {
        if (Scale < 1)
            Change(1);
    }

    /// <summary>Restores the full size once per text version of the canvas.</summary>
    internal void Reset(int textVersion)
    {
        if (_textVersion == textVersion)
            return;
        _textVersion = textVersion;
        Reset();
    }

    void Change(float scale)
    {
        Scale = scale;
        _labels.RemoveAll(label => label.IsDestroyed);
        foreach (var label in _labels)
            label.Refit();
    }
}
