using System.Numerics;
using Engine.Graphics;

namespace Game.Meta.LiveOps;

/// <summary>A host or prop that breathes, or bobs up and down, while it is shown.</summary>
public sealed class IdleFigure : Element
{
    const float Period = 2.8f;

    readonly Picture _picture;
    float _time;

    /// <param name="later">
    /// Other poses that it will strike. They are baked with the first one, so that the game does not halt for them.
    /// </param>
    public IdleFigure(Sprite? sprite = null, params Sprite[] later)
    {
        IgnoresPointer = true;
        Add(_picture = new(sprite) { Place = Place.Fill() with { Pivot = new(0.5f, 0) } });
        foreach (var pose in later)
            Add(new Picture(pose) { Alpha = 0, Place = Place.Fill() });
    }

    public Sprite? Sprite
    {
        get => _picture.Sprite;
        set => _picture.Sprite = value;
    }

    /// <summary>The height by which the figure floats. With 0 it stands and breathes.</summary>
    public float Bob { get; init; }

    protected override Vector2 MeasureContent(float width) => Sprite?.Size ?? default;

    protected override void Update(float dt)
    {
        _time = (_time + dt) % Period;
        var wave = MathF.Sin(_time / Period * MathF.Tau);
        if (Bob > 0)
            _picture.Object.Position = new(0, Bob * wave, 0);
        else
            _picture.Object.Scale = new(1 - 0.008f * wave, 1 + 0.018f * wave, 1);
    }
}
