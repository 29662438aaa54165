using System.Numerics;

namespace Engine.Graphics;

/// <summary>One particle, in the local space of its component with y pointing down.</summary>
public struct Particle
{
    public Vector2 Position,
        Velocity;
    public float Size,
        Angle,
        Spin,
        Seconds;

    /// <summary>The rotation about the x and y axes and its speed, in degrees. Only the interface draws it.</summary>
    public Vector2 Tilt,
        TiltSpin;
    public Color Color;
    internal float Age;
}

/// <summary>A particle system whose sprites move, rotate and fade out.</summary>
public sealed class Particles(Sprite sprite, int capacity = 256) : Component, IDrawn
{
    readonly Particle[] _particles = new Particle[capacity];

    public int Count { get; private set; }

    /// <summary>The acceleration in units per second squared.</summary>
    public Vector2 Gravity { get; set; }

    internal Sprite Sprite => sprite;
    internal ReadOnlySpan<Particle> Live => _particles.AsSpan(0, Count);

    public void Clear() => Count = 0;

    /// <summary>Adds a particle, unless the system is full.</summary>
    public void Add(in Particle particle)
    {
        if (Count < _particles.Length)
            _particles[Count++] = particle;
    }

    /// <summary>Emits particles from one point in all directions.</summary>
    public void Burst(
        Vector2 at,
        int count,
        Color color,
        Random random,
        float speed = 300,
        float size = 30,
        float seconds = 0.6f
    )
    {
        for (var i = 0; i < count; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * (i + random.NextSingle()) / count);
            Add(
                new()
                {
                    Position = at,
                    Velocity = new Vector2(cos, sin) * speed * (0.6f + 0.4f * random.NextSingle()),
                    Size = size * (0.7f + 0.6f * random.NextSingle()),
                    Angle = random.NextSingle() * 360,
                    Spin = (random.NextSingle() - 0.5f) * 720,
                    Seconds = seconds * (0.7f + 0.3f * random.NextSingle()),
                    Color = color,
                }
            );
        }
    }

    public void Draw(Painter painter)
    {
        var at = painter.At;
        for (var i = 0; i < Count; i++)
        {
            ref var particle = ref _particles[i];
            var left = 1 - particle.Age / particle.Seconds;
            var size = new Vector2(particle.Size);
            painter.At =
                Matrix3x2.CreateRotation(particle.Angle * MathF.PI / 180)
                * Matrix3x2.CreateTranslation(particle.Position)
                * at;
            painter.Draw(sprite, -size / 2, size, particle.Color.Fade(Math.Min(1, left * 3)));
        }
        painter.At = at;
    }

    protected override void Update(float dt) => Step(dt);

    internal void Step(float dt)
    {
        for (var i = 0; i < Count; i++)
        {
            ref var particle = ref _particles[i];
            particle.Age += dt;
            particle.Velocity += Gravity * dt;
            particle.Position += particle.Velocity * dt;
            particle.Angle += particle.Spin * dt;
            particle.Tilt += particle.TiltSpin * dt;
            if (particle.Age >= particle.Seconds)
                _particles[i--] = _particles[--Count];
        }
    }
}
