using System.Numerics;

namespace Engine.Graphics;

/// <summary>
/// Draws particles as an interface element, so that they sort, clip, fade and scale with it. Their origin is the
/// element's center, with y pointing down.
/// </summary>
public sealed class UIParticleSystem(Sprite sprite, int maxParticles = 256) : Element, IDrawn
{
    public const int ParticleLimit = 14_000;

    float _due;

    /// <summary>The simulation, which this element steps. Add particles to it directly for a burst.</summary>
    public Particles Particles { get; } = new(sprite, Math.Min(maxParticles, ParticleLimit));

    /// <summary>Creates the particles that are emitted continuously.</summary>
    public Func<Particle>? Emitter { get; set; }

    /// <summary>Particles emitted per second.</summary>
    public float Rate { get; set; }

    /// <summary>Multiplies the color of every particle.</summary>
    public Color Color { get; set; } = Color.White;

    /// <summary>Whether the simulation steps in the late update instead of the update.</summary>
    public bool FixedTime { get; init; } = true;

    /// <summary>Whether positions are in view space, so that particles stay behind when the element moves.</summary>
    public bool IsWorldSpace { get; init; }

    /// <summary>
    /// If set, particles point along their velocity and are this many times as long as they are wide.
    /// </summary>
    public float? StretchScale { get; init; }

    /// <summary>Whether <see cref="Particle.Tilt"/> is applied.</summary>
    public bool Use3dRotation { get; init; }

    /// <summary>Frames that replace the sprite over each particle's life.</summary>
    public SheetAnimation? Sheet { get; init; }

    public void Draw(Painter painter)
    {
        var at = painter.At;
        var space = ParticleSpace() * at;
        foreach (ref readonly var particle in Particles.Live)
        {
            var age = particle.Age / particle.Seconds;
            var half = particle.Size / 2;
            var length = particle.Size * (StretchScale ?? 1);
            painter.At = Rotation(particle) * Matrix3x2.CreateTranslation(particle.Position) * space;
            painter.Draw(
                Sheet?.At(age) ?? Particles.Sprite,
                new(half - length, -half),
                new(length, particle.Size),
                Tint(particle.Color).Fade((1 - age) * 3)
            );
        }
        painter.At = at;
    }

    protected override void Update(float dt)
    {
        if (!FixedTime)
            Step(dt);
    }

    protected override void LateUpdate(float dt)
    {
        if (FixedTime)
            Step(dt);
    }

    protected override void Disabled() => Particles.Clear();

    void Step(float dt)
    {
        Particles.Step(dt);
        if (Emitter == null)
            return;
        for (_due += Rate * dt; _due >= 1; _due--)
            Particles.Add(Emitter());
    }

    /// <summary>Returns the transform from particle positions to this element's drawing space.</summary>
    Matrix3x2 ParticleSpace() =>
        IsWorldSpace && Matrix3x2.Invert(ToView, out var toLocal)
            ? Matrix3x2.CreateScale(1, -1) * toLocal * new Matrix3x2(1, 0, 0, -1, 0, Size.Y)
            : Matrix3x2.CreateTranslation(Size / 2);

    Matrix3x2 Rotation(in Particle particle)
    {
        var angle =
            StretchScale == null
                ? float.DegreesToRadians(particle.Angle)
                : MathF.Atan2(particle.Velocity.Y, particle.Velocity.X);
        if (!Use3dRotation)
            return Matrix3x2.CreateRotation(angle);
        var turn = Matrix4x4.CreateFromYawPitchRoll(
            float.DegreesToRadians(particle.Tilt.Y),
            float.DegreesToRadians(particle.Tilt.X),
            angle
        );
        return new(turn.M11, turn.M12, turn.M21, turn.M22, 0, 0);
    }

    Color Tint(Color own) =>
        new(
            (byte)(own.R * Color.R / 255),
            (byte)(own.G * Color.G / 255),
            (byte)(own.B * Color.B / 255),
            (byte)(own.A * Color.A / 255)
        );
}

/// <summary>A flip book that plays over the life of a particle.</summary>
/// <param name="Tiles">The frames, row by row.</param>
/// <param name="TilesX">The number of frames in a row.</param>
public sealed record SheetAnimation(IReadOnlyList<Sprite> Tiles, int TilesX)
{
    /// <summary>The only row to play, or <c>null</c> to play the whole sheet.</summary>
    public int? Row { get; init; }
    public int CycleCount { get; init; } = 1;

    /// <summary>Maps a particle's age, from 0 to 1, to the progress through the frames.</summary>
    public Curve? FrameOverTime { get; init; }

    /// <summary>Without a curve, a value above 0 is the progress at the end of a particle's life.</summary>
    public float ConstantFrame { get; init; }

    public int FrameAt(float age)
    {
        var progress = FrameOverTime?.At(age) ?? (ConstantFrame > 0 ? ConstantFrame - (1 - age) : age);
        var cycles = progress * CycleCount;
        var fraction = cycles - MathF.Floor(cycles);
        var frame = Row is { } row ? (int)(fraction * TilesX) + row * TilesX : (int)(fraction * Tiles.Count);
        return frame % Tiles.Count;
    }

    internal Sprite At(float age) => Tiles[FrameAt(age)];
}
