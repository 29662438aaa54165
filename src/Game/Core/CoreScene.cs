using Engine.Graphics;
using Kernel.View;

namespace Game.Core;

/// <summary>The ground, the level on it, and the canvases above.</summary>
public sealed class CoreScene : Element
{
    readonly Backdrop _ground = new();
    readonly Element _table = new();

    public CoreScene()
    {
        Add(_ground);
        Add(_table);
        Add(new UIPool());
    }

    /// <summary>The ground tells how hard the level is.</summary>
    public void Show(ViewManager views)
    {
        _ground.Mood = views.Level.Difficulty switch
        {
            Difficulty.Normal => Mood.Normal,
            Difficulty.Bonus => Mood.Bonus,
            _ => Mood.Hard,
        };
        _table.Add(views.Scene.View);
    }
}
