using Engine.Graphics;
using Kernel.View;

namespace Game.Core;

/// <summary>The level scene: the backdrop, the level and the canvases above it.</summary>
public sealed class CoreScene : Element
{
    readonly Backdrop _backdrop = new();
    readonly LevelSkinView _skin;
    readonly UIVeil _black = new() { Color = Color.Black };
    readonly Element _levelRoot = new();

    public CoreScene()
    {
        _skin = _backdrop.Object.Add(new LevelSkinView(_backdrop));
        Add(_backdrop);
        Add(_black);
        IsBlack = false;
        Add(_levelRoot);
        Add(new RedFrameAlert());
        Add(new UIPool());
    }

    /// <summary>Whether the backdrop is replaced by plain black, for recordings.</summary>
    public bool IsBlack
    {
        set => _black.Object.IsActiveSelf = value;
    }

    /// <summary>Shows the level on the backdrop of its difficulty.</summary>
    public void Show(ViewManager views)
    {
        ShowMood(views.Level.Difficulty);
        views.Scene.View.Background = DrawBackground;
        _levelRoot.Add(views.Scene.View);
    }

    public void ShowMood(Difficulty difficulty) => _skin.Difficulty = difficulty;

    void DrawBackground(Painter painter) => (_black.IsActive ? (IDrawn)_black : _backdrop).Draw(painter);
}
