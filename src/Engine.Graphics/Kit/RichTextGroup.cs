namespace Engine.Graphics;

/// <summary>Labels that stand together and are all written in one size: that of the one with the least room.</summary>
public sealed class RichTextGroup
{
    readonly List<Label> _labels = [];
    int _textVersion;

    /// <summary>Of the sizes that the labels would have alone.</summary>
    internal float Scale { get; private set; } = 1;

    internal void Add(Label label) => _labels.Add(label);

    internal void Shrink(float scale)
    {
        if (scale < Scale)
            Change(scale);
    }

    /// <summary>The words of a label have changed.</summary>
    internal void Reset()
    {
        if (Scale < 1)
            Change(1);
    }

    /// <summary>All words have changed: the first label to notice says so for all.</summary>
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
