using System.Numerics;

namespace Engine.Graphics;

/// <summary>Gently pulses the scale of a button to draw attention to it.</summary>
public sealed class Breathing : Component
{
    const float Depth = 0.03f,
        Seconds = 1.6f;

    float _time;

    public bool IsOn
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            _time = 0;
            if (HasObject)
                Object.Scale = Vector3.One;
        }
    } = true;

    // Pauses while the button is held, since the press animates the scale too.
    protected override void Update(float dt)
    {
        if (!IsOn || Object.Get<Pressable>() is { IsHeld: true })
            return;
        _time += Object.Scene!.Loop.Frame.UnscaledDelta;
        Object.Scale = new(new Vector2(1 + Depth * (1 - MathF.Cos(_time / Seconds * MathF.Tau)) / 2), 1);
    }
}
