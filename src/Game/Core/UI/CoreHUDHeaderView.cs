using System.Numerics;
using Engine.Graphics;
using Kernel.Level;

namespace Game.Core.UI;

/// <summary>Holds the level's title. On a hard level, a red glow lies behind it.</summary>
public sealed class CoreHUDHeaderView : Element, IDrawn
{
    const string HardState = "hard";
    const string DefaultState = "default";

    static readonly Sprite Glow = ParticleArt.Glow;
    static readonly Vector2 GlowMargin = new(130, 75);

    [Inject]
    readonly LevelModel _level = null!;

    public string State => _level.Difficulty == Difficulty.Hard ? HardState : DefaultState;

    public void Draw(Painter painter)
    {
        if (State == HardState && Size.Y > 0)
            painter.Draw(Glow, -GlowMargin, Size + 2 * GlowMargin, Theme.Stop.Tint.ToColor());
    }
}
