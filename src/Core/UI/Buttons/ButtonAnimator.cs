using System.Numerics;
using Engine.Graphics;

namespace Core.UI;

/// <summary>Gives a button its own sounds, and can pulse its scale to draw attention to it.</summary>
public sealed class ButtonAnimator : Component
{
    const float Depth = 0.03f,
        Seconds = 1.6f;

    [Inject]
    readonly IAudioManager _audio = null!;

    float _time;

    /// <summary>Whether the button pulses.</summary>
    public bool Breathing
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
    }

    /// <summary>The sound played when the button is pressed down.</summary>
    public AudioReference? SoundDown { get; set; }

    /// <summary>The sound played on a click instead of the standard one.</summary>
    public AudioReference? SoundUp { get; set; }

    protected override void Added() => Object.Get<Pressable>()?.Held += OnHeld;

    // Pauses while the button is held, since the press animates the scale too.
    protected override void Update(float dt)
    {
        if (!Breathing || Object.Get<Pressable>() is { IsHeld: true })
            return;
        _time += Object.Scene!.Loop.Frame.UnscaledDelta;
        Object.Scale = new(new Vector2(1 + Depth * (1 - MathF.Cos(_time / Seconds * MathF.Tau)) / 2), 1);
    }

    void OnHeld()
    {
        if (SoundDown != null)
            _audio.PlaySound(SoundDown);
    }
}
