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

    const float FadeSeconds = 0.2f;

    [Inject]
    readonly LevelModel _level = null!;

    [Inject]
    readonly Loop _loop = null!;

    public string State => _level.Difficulty == Difficulty.Hard ? HardState : DefaultState;

    public void Draw(Painter painter)
    {
        if (State == HardState && Size.Y > 0)
            painter.Draw(Glow, -GlowMargin, Size + 2 * GlowMargin, Theme.Stop.Tint.ToColor());
    }

    // The win screen has the title too, and its praise would stand on this one.
    [EventHandler(WindowEvent.SHOW_INITIATION)]
    void OnWindowShow(WindowEvent e)
    {
        if (e.Model is WinScreenModel)
            Fade(0);
    }

    [EventHandler(WindowEvent.HIDE_INITIATION)]
    void OnWindowHide(WindowEvent e)
    {
        if (e.Model is WinScreenModel)
            Fade(1);
    }

    void Fade(float to)
    {
        var from = Alpha;
        _loop.Play(FadeSeconds, t => Alpha = float.Lerp(from, to, t), Ease.Linear, Object.DestroyToken, this).Forget();
    }
}
