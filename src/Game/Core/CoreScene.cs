using Engine.Graphics;
using Kernel.View;

namespace Game.Core;

/// <summary>The level scene: the backdrop, the level and the canvases above it.</summary>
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

    /// <summary>Shows the level on the backdrop of its difficulty.</summary>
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
