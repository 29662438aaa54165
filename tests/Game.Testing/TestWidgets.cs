/*
 * Offers a chosen number of sample widgets for one root of the home screen. The provider only
 * describes them, by module name, root, ID and order; each module later derives its look from its
 * order when it is initialized. The events root gets banners and other roots get plain widgets.
 */
using Game.Art;
using Game.Home;
using Game.Widgets;

namespace Game.Testing;

/// <summary>Fills a slot of the home screen with sample widgets.</summary>
public class TestWidgets(string root, int count) : IWidgetProvider
{
    /// <summary>
    /// The index serves as both ID suffix and order: a count of 2 gives "test_0" with order 0 and
    /// "test_1" with order 1.
    /// </summary>
    public IEnumerable<UIModuleInjection> GetWidgets() =>
        Enumerable
            .Range(0, count)
            .Select(i => new UIModuleInjection(
                root == HomeRoots.Events ? nameof(TestBanner) : nameof(TestWidget),
                root,
                $"test_{i}",
                i
            ));
}

public sealed class TestTabWidgets(int count = 1) : TestWidgets(HomeRoots.Events, count), IMetaTabWidgetProvider;

public sealed class TestWidget : WidgetModule
{
    readonly WidgetFace _face = new(Toy.Azure, PrizeArt.Piggy);

    protected override Element Build() => _face;

    protected override Task OnInitialize(CancellationToken ct)
    {
        // Cycles through the looks 0 to 3, so order 5 gives look 1.
        _face.Look = (WidgetLook)(Order % 4);
        // A constant, so the time left does not run down between frames.
        _face.SetCountdown(() => 90_000);
        _face.SetBadge(_face.Look == WidgetLook.Claim);
        return Task.CompletedTask;
    }
}

public sealed class TestBanner : WidgetModule
{
    readonly BannerFace _face = new();

    protected override Element Build() => _face;

    protected override Task OnInitialize(CancellationToken ct)
    {
        var look = Order % 2 == 0 ? EventLook.Bingo : EventLook.Cascades;
        // The look is part of the name, so the two skies are not registered under the same one.
        var sky = Toy.Scenery($"test.{look.Name}", 640, canvas => EventArt.Sky(canvas, look, 640, look.SkyFoot));
        _face.Show(
            HomeArt.Banner(look, sky, 320, canvas => Engine.Graphics.Brush.Put(canvas, PrizeArt.Wheel, 300, 0, 1.2f)),
            LocalizationText.Literal(look.Name)
        );
        _face.SetCountdown(() => 90_000);
        _face.SetProgress(0.4f, LocalizationText.Literal("4 / 10"));
        _face.SetBadge(Order);
        return Task.CompletedTask;
    }
}
