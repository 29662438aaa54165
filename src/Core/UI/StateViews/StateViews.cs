using Engine.Graphics;

namespace Core.UI;

/// <summary>Sets the tone in which a button or plate is drawn.</summary>
public sealed class StateViewGraphicMaterial : StateView<Tone>
{
    public StateViewGraphicMaterial(Button target)
        : base(tone => target.Tone = tone, target.Object) { }

    public StateViewGraphicMaterial(Plate target)
        : base(tone => target.Tone = tone, target.Object) { }
}

/// <summary>Sets the sprite of a picture.</summary>
public sealed class StateViewImage(Picture target) : StateView<Sprite?>(sprite => target.Sprite = sprite, target.Object)
{
    /// <summary>Whether the picture takes the size of each sprite.</summary>
    public bool SetNativeSize { get; init; }

    protected override void Apply(Sprite? value)
    {
        base.Apply(value);
        if (SetNativeSize)
            target.SetNativeSize();
    }
}

/// <summary>Sets the text key of a label.</summary>
public sealed class StateViewLocalization(Label target) : StateView<string>(key => target.Set(key), target.Object);
