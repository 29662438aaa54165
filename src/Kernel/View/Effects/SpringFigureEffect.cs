using System.Numerics;
using Engine.Graphics;

namespace Kernel.View;

/// <summary>Squashes and stretches a block around its base. Blocks on a spring bounce continuously.</summary>
public sealed class SpringFigureEffect : Component
{
    public const string JUMP = "Jump",
        EXTRACT = "Extract",
        LANDING = "Landing",
        COMPLETE = "Complete";

    const string Rest = "Rest";

    static readonly Sprite Glow = new(ParticleArt.Glow);

    readonly StateAnimator _animator = new();
    readonly Vector3[] _trail = new Vector3[8];
    bool _hasTrail;

    /// <summary>The block's rotation during a flight, in degrees.</summary>
    public float Spin { get; set; }

    /// <summary>How much higher than normal the block is drawn, as a fraction of its height.</summary>
    public float Stretch { get; private set; }

    /// <summary>Starts or stops the idle bounce.</summary>
    public void SetEnable(bool state)
    {
        _animator.Play(state ? JUMP : Rest);
        Spin = 0;
        _hasTrail = false;
    }

    /// <summary>Shows or hides a trail of light behind the moving block.</summary>
    public void SetActivateTrail(bool state)
    {
        _hasTrail = state;
        Array.Fill(_trail, Object.WorldPosition());
    }

    /// <summary>Plays the crouch and leap before a flight.</summary>
    public void PlayExtract() => PlayState(EXTRACT);

    public void PlayLanding() => PlayState(LANDING);

    public void PlayComplete() => PlayState(COMPLETE);

    public void PlayState(string state) => _animator.Play(state);

    /// <param name="half">The distance from the center of the sprite to its base.</param>
    internal void Apply(Painter painter, float half)
    {
        if (_hasTrail)
            DrawTrail(painter);
        if (Spin != 0)
            painter.Turn(Spin);
        if (Stretch != 0)
            painter.At = Matrix3x2.CreateScale(1 - Stretch / 2, 1 + Stretch, new(0, half)) * painter.At;
    }

    protected override void Added()
    {
        Object
            .Add(_animator)
            .With(new AnimatorState(Rest, 0, _ => Stretch = 0))
            .With(
                new AnimatorState(JUMP, 1.4f, t => Stretch = 0.06f * MathF.Sin(t * MathF.Tau) * MathF.Sin(t * MathF.PI))
                {
                    Loops = true,
                }
            )
            .With(new AnimatorState(EXTRACT, 0.2f, t => Stretch = -0.16f * MathF.Sin(t * MathF.Tau)))
            .With(new AnimatorState(LANDING, 0.3f, t => Stretch = -0.2f * MathF.Sin(t * MathF.Tau) * (1 - t)))
            .With(new AnimatorState(COMPLETE, 0.2f, t => Stretch = 0.14f * MathF.Sin(t * MathF.PI)));
    }

    protected override void LateUpdate(float dt)
    {
        if (!_hasTrail)
            return;
        Array.Copy(_trail, 0, _trail, 1, _trail.Length - 1);
        _trail[0] = Object.WorldPosition();
    }

    void DrawTrail(Painter painter)
    {
        var pose = Object.WorldPose();
        for (var i = _trail.Length - 1; i > 0; i--)
        {
            var offset = (Pose.Identity with { Position = _trail[i] }).Within(pose).Position / LevelScene.UnitSize;
            var strength = 1 - (float)i / _trail.Length;
            var size = new Vector2(60 + 70 * strength);
            painter.Draw(
                Glow,
                new Vector2(offset.X, -offset.Y) - size / 2,
                size,
                Theme.Gold.Specular.Alpha(strength).ToColor()
            );
        }
    }
}
