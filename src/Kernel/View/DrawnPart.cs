using Engine.Graphics;

namespace Kernel.View;

/// <summary>A part of a view that is drawn at a depth of its own.</summary>
public sealed class DrawnPart(Action<Painter> draw) : Component, IDrawn
{
    public static SceneObject AddTo(SceneObject parent, float depth, Action<Painter> draw)
    {
        var part = parent.AddChild();
        part.Position = new(0, 0, depth);
        part.Add(new DrawnPart(draw));
        return part;
    }

    public void Draw(Painter painter) => draw(painter);
}
