/*
 * Draws a small level without a window and checks mesh sharing, masks, logged errors, sprite
 * fitting and antialiasing. The constructor puts a camera and a level view on the host's canvas
 * and fills one triangular mesh description. Add creates renderers that share this description and
 * one material; Draw steps the host and returns the pixels. xUnit builds a new instance for each
 * test, so counts and objects do not carry over.
 */
using Engine.Testing;
using SkiaSharp;

namespace Engine.Tests.Graphics;

public sealed class RendererTests : IDisposable
{
    static readonly Color Red = new(255, 0, 0);
    static readonly Recipe Square = new("square", new(100, 100), 0, 0, (canvas, _) => canvas.Clear(SKColors.Red));

    readonly HeadlessHost _host = new();
    readonly CustomSpriteInfo _info = new();
    readonly SpriteMaterial _material = new();
    readonly SceneObject _level;
    readonly Camera _camera;

    public RendererTests()
    {
        _level = _host.Loop.Scene.Root.AddChild();
        _camera = _level.AddChild().Add(new Camera { HalfHeight = 8 });
        _host.Canvas.Add(new LevelView(_level, _camera));
        // All three edges slant, which gives the smoothing test its stepped borders to blend.
        _info.Set(Square, 100, [new(-4, -4, 0), new(4, -3, 0), new(0, 4, 0)], new Vector4[3], null, [0, 1, 2]);
    }

    public void Dispose() => _host.Dispose();

    [Fact]
    public void Renderers_share_a_mesh_and_a_variant_until_the_last_is_destroyed()
    {
        var first = Add(SpriteMaskInteraction.VisibleInsideMask);
        var second = Add(SpriteMaskInteraction.VisibleInsideMask);
        var mesh = first.Mesh;
        Assert.Same(mesh, second.Mesh);
        Assert.Same(first.MeshMaterial, second.MeshMaterial);

        first.Object.Destroy();
        // The second renderer still uses the shared variant, so one entry stays. Destroying that
        // one too drops the entry, and the next Add has to build a new mesh.
        Assert.Equal(1, _material.Batched.Count);
        second.Object.Destroy();
        Assert.Equal(0, _material.Batched.Count);
        Assert.NotSame(mesh, Add().Mesh);
    }

    [Theory]
    [InlineData(SpriteMaskInteraction.None, true, true)]
    [InlineData(SpriteMaskInteraction.VisibleInsideMask, true, false)]
    [InlineData(SpriteMaskInteraction.VisibleOutsideMask, false, true)]
    public void A_mask_shows_or_hides_a_mesh(SpriteMaskInteraction masking, bool inside, bool outside)
    {
        Add(masking);
        _level.AddChild().Add(new SpriteMask(Square));
        // In a picture 270 pixels wide, index 240 * 270 + 135 is row 240, column 135, which the
        // mask covers. Row 300 in the same column is outside the mask but still on the triangle.
        var pixels = Draw();

        Assert.Equal((inside, outside), (pixels[240 * 270 + 135] == Red, pixels[300 * 270 + 135] == Red));
    }

    [Fact]
    public void Invalid_renderers_log_one_line_each_and_the_rest_is_drawn()
    {
        // The texts are announced before the step that logs them. They belong to the empty mesh
        // description, the renderer without a material and the sprite of zero width, in that
        // order.
        _host.Expect("[CustomSpriteInfo] - invalid mesh data");
        _host.Expect("has no material");
        _host.Expect("no width or height");
        _level
            .AddChild()
            .Add(
                new CustomSpriteRenderer(new(1))
                {
                    SpriteInfo = new(),
                    Material = _material,
                    UseRandomOffset = true,
                }
            );
        _level.AddChild().Add(new CustomSpriteRenderer(new(1)) { SpriteInfo = _info });
        _level.AddChild().Add(new SpriteImageRenderer { Sprite = Square with { Size = new(0, 5) } });
        Add();

        Assert.Contains(Red, Draw());
        // An unmasked renderer adds no entry here, nor do the three broken ones; the entry in the
        // sharing test comes from masked renderers.
        Assert.Equal(0, _material.Batched.Count);
    }

    /// <summary>
    /// The square takes the shorter side, 2, and the anchor shares out the rest. For 4 by 2 with
    /// anchor 1, x is -4/2 + (4 - 2) * 1 = 0 and y is -2/2 + 0 = -1.
    /// </summary>
    [Theory]
    [InlineData(4, 2, 0, -2, -1)]
    [InlineData(4, 2, 1, 0, -1)]
    [InlineData(2, 6, 1, -1, 1)]
    public void A_fitted_sprite_keeps_its_shape_at_the_anchor(float width, float height, float anchor, float x, float y)
    {
        var image = new SpriteImageRenderer
        {
            Sprite = Square,
            Size = new(width, height),
            Anchor = new(anchor),
        };

        Assert.Equal((new Vector2(x, y), new Vector2(2)), image.Fit);
    }

    [Fact]
    public void Fxaa_blends_slanted_edges_and_the_last_camera_decides_the_sample_count()
    {
        Add();
        var plain = Draw();
        var smoothing = _camera.Object.Add(new Antialiasing { Mode = Antialiasing.Algorithm.FXAA });
        Assert.True(Draw().Distinct().Count() > plain.Distinct().Count() + 10);

        smoothing.Mode = Antialiasing.Algorithm.MSAAx4;
        // MSAA leaves these pixels as they were without smoothing, so its effect is checked
        // through the scene's SampleCount instead.
        Assert.Equal(plain, Draw());
        var other = _level.AddChild().Add<Camera>().Object;
        other.Add(new Antialiasing { Mode = Antialiasing.Algorithm.MSAAx8 });
        Assert.Equal(8, _host.Loop.Scene.SampleCount);
        other.Destroy();
        // The count returns to 0, not to 4, although the first camera still has its MSAAx4 mode.
        Assert.Equal(0, _host.Loop.Scene.SampleCount);
    }

    CustomSpriteRenderer Add(SpriteMaskInteraction masking = default) =>
        _level
            .AddChild()
            .Add(
                new CustomSpriteRenderer(new(1))
                {
                    SpriteInfo = _info,
                    Material = _material,
                    MaskInteraction = masking,
                }
            );

    Color[] Draw()
    {
        _host.Step();
        return _host.Pixels();
    }
}
