using System.Numerics;
using Engine.Graphics;

namespace Scenes;

public sealed class RenderersTestScene : TestScene
{
    public override string About => "one swaying mesh with and without a mask, and a sprite fitted into boxes";

    /// <summary>Tessellates a sprite into a square grid that sways more towards its top.</summary>
    public static CustomSpriteInfo Tessellate(Sprite sprite, float size, int cells)
    {
        var side = cells + 1;
        var places = Enumerable.Range(0, side * side).Select(i => new Vector2(i % side, i / side) / cells).ToList();
        var corners = Enumerable.Range(0, cells * cells).Select(i => i / cells * side + i % cells);
        var info = new CustomSpriteInfo("Grid");
        info.Set(
            sprite,
            (int)sprite.Size.X,
            [.. places.Select(place => new Vector3((place - new Vector2(0.5f)) * size, 0))],
            [.. places.Select(place => new Vector4(place.Y, 0, 0, 0))],
            null,
            [.. corners.SelectMany(i => new[] { i, i + 1, i + side, i + 1, i + side + 1, i + side })]
        );
        return info;
    }

    public override void Build(DependencyContainer services)
    {
        var level = services.Get<Scene>().Root.AddChild("Level");
        var camera = level.AddChild("Camera").Add(new Camera { HalfHeight = 10 });
        var info = Tessellate(IconArt.Gift, 3, 6);
        var material = new SpriteMaterial { Sway = 0.2f };
        var random = new Random(1);
        foreach (var masking in Enum.GetValues<SpriteMaskInteraction>())
        {
            var mesh = Put(new(3.5f * ((int)masking - 1), 6));
            mesh.Add(
                new CustomSpriteRenderer(random)
                {
                    SpriteInfo = info,
                    Material = material,
                    MaskInteraction = masking,
                    UseRandomOffset = true,
                }
            );
            mesh.Add(new SpriteMask(IconArt.Star(won: true)));
        }
        for (var i = 0; i < 3; i++)
        {
            Box(new(0, 2.5f - 2 * i), new(9, 1.6f), new(i / 2f));
            Box(new(3 * i - 4, -6), new(1.6f, 5), new(i / 2f));
        }
        Box(new(4.2f, -6), new(1.2f, 5), default).PreserveAspectRatio = false;
        services.Get<Canvas>().Add(new Backdrop());
        services.Get<Canvas>().Add(new LevelView(level, camera));

        SceneObject Put(Vector2 at)
        {
            var child = level.AddChild();
            child.Position = new(at, 0);
            return child;
        }

        SpriteImageRenderer Box(Vector2 at, Vector2 size, Vector2 anchor)
        {
            var box = Put(at);
            var (x, y) = (size.X / 2, size.Y / 2);
            box.Add(
                new LineRenderer
                {
                    Points = [new(-x, -y), new(x, -y), new(x, y), new(-x, y), new(-x, -y)],
                    Width = 0.06f,
                }
            );
            return box.Add(
                new SpriteImageRenderer
                {
                    Sprite = IconArt.Coin,
                    Size = size,
                    Anchor = anchor,
                }
            );
        }
    }
}
