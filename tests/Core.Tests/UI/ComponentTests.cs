using System.Numerics;
using Engine.Graphics;
using Engine.Testing;
using Xunit;

namespace Core.Tests.UI;

public sealed class ComponentTests : IDisposable
{
    static readonly Vector2 Middle = new(540, 960);

    readonly UIFixture _ui = new();

    HeadlessHost Host => _ui.Host;

    public void Dispose() => _ui.Dispose();

    [Theory]
    [InlineData(false, false, -101, 1)]
    [InlineData(false, false, -100, 0)]
    [InlineData(false, false, 101, 3)]
    [InlineData(true, false, 101, 0)]
    [InlineData(false, true, 101, 1)]
    public void A_swipe_moves_a_carousel_by_one_cell(bool isSimple, bool isVertical, float travel, int shown)
    {
        var scroll = Carousel(
            new(isVertical, group => new UIModuleRoot("cells", group)) { IsSimple = isSimple, AutoScrollDelay = 0 }
        );
        Host.Drag(Middle, Middle + (isVertical ? Vector2.UnitY : Vector2.UnitX) * travel);
        Host.Step(120);
        Assert.Equal(shown, scroll.ActiveElement);
        Assert.Equal(
            0,
            Vector2.Distance(Middle, scroll.Content.ElementAt(shown).Object.WorldPosition().AsVector2()),
            0.5
        );
    }

    [Theory, InlineData(false, "1 2 3 0 1"), InlineData(true, "1 2 3")]
    public void A_carousel_steps_on_by_itself_and_reports_each_element_once(bool isSimple, string expected)
    {
        var dots = new InfiniteScrollProgressView();
        var scroll = Carousel(
            new()
            {
                IsSimple = isSimple,
                ProgressView = dots,
                AutoScrollDelay = 0.75f,
            }
        );
        var shown = new List<int>();
        scroll.OnElementShown += shown.Add;
        scroll.Initialize(4, 4);
        Host.Step(340);
        Assert.Equal(expected, string.Join(' ', shown));

        dots.ElementAt(2).Press();
        Host.Step(20);
        scroll.LockAutoScroll();
        Host.Step(200);
        Assert.Equal((2, 4), (scroll.ActiveElement, dots.Count()));
    }

    [Fact]
    public void A_carousel_stands_still_while_the_pointer_is_on_it_or_on_its_way()
    {
        var scroll = Carousel(new() { Place = Place.Center(900, 300), AutoScrollDelay = 0.5f });
        Move(Middle);
        Host.Step(300);
        Assert.Equal(0, scroll.Position);

        for (var way = 0; way < 60; way++)
        {
            Move(new(way, 0));
            Host.Step(5);
        }
        Assert.Equal(0, scroll.Position);
        Host.Until(() => scroll.ActiveElement == 1, 100);

        void Move(Vector2 to) => Host.Loop.Input.Post(new PointerEvent(PointerKind.Move, to));
    }

    [Fact]
    public void Content_that_fits_exactly_does_not_scroll()
    {
        var content = new Element { FixedSize = new(300) };
        var area = Show(new ScrollArea(content) { Place = Place.Center(300, 300) });
        Host.Until(area.ScrollToCenter(content, 0.1f));
        Assert.Equal((0, 0), (area.Offset, area.NormalizeScrollDistance(1, 50)));
    }

    [Fact]
    public void Tabs_can_refuse_and_an_overtaken_switch_home_is_not_announced()
    {
        Tab home = new(),
            shop = new(),
            events = new();
        var menu = Show(new SwitchMenu(home, shop, home, events));
        var announced = new Announcements();
        Host.Services.Inject(announced);

        events.CanShow = false;
        events.Switch();
        Assert.Same(home, menu.ActiveButton);
        home.CanHide = false;
        shop.Switch();
        Assert.Same(home, menu.ActiveButton);
        Assert.Equal([true], announced.IsHome);

        home.CanHide = events.CanShow = true;
        shop.Switch();
        var hiding = new TaskCompletionSource();
        shop.Hiding = hiding.Task;
        Host.Get<EventDispatcher>().Dispatch(new SwitchMenuEvent(SwitchMenuEvent.RETURN_HOME));
        events.Switch();
        hiding.SetResult();
        Host.Step(2);
        Assert.Equal([true, false, false], announced.IsHome);
    }

    [Fact]
    public void A_tab_that_opens_while_another_hides_stays_open()
    {
        Tab home = new(),
            shop = new(),
            events = new();
        var menu = Show(new SwitchMenu(home, shop, home, events));
        home.Hidden = () =>
        {
            home.Hidden = null;
            events.Switch();
        };
        shop.Switch();
        Assert.Same(events, menu.ActiveButton);
        Assert.False(shop.IsShown);
    }

    [Fact]
    public void A_tab_that_opens_while_another_becomes_active_is_the_only_active_one()
    {
        Tab home = new(),
            shop = new(),
            events = new();
        var menu = Show(new SwitchMenu(home, shop, home, events));
        shop.Switch();
        home.Activated = () =>
        {
            home.Activated = null;
            events.Switch();
        };
        menu.Return().Forget();
        Assert.Same(events, menu.ActiveButton);
        Assert.Equal(
            (false, false, true, "2"),
            (shop.IsSelected, home.IsSelected, events.IsSelected, menu.Container.State)
        );
    }

    [Fact]
    public void A_tab_that_becomes_unavailable_leaves_the_row()
    {
        Tab[] tabs = [new(), new(), new(), new()];
        var menu = Show(
            new SwitchMenu(tabs[0], tabs) { Place = Place.Center(700), ReducedLayoutActiveButtonWidthRatio = 1.5f }
        );
        Host.Click(tabs[3]);
        tabs[3].IsListed = false;
        tabs[3].RefreshAvailability();
        Host.Step(30);
        Assert.Same(tabs[0], menu.ActiveButton);
        Assert.Equal([300f, 200, 200], tabs.Where(tab => tab.IsActive).Select(tab => MathF.Round(tab.Size.X)));
    }

    [Fact]
    public void The_wheel_scrolls_the_page_while_the_pointer_is_on_a_tab()
    {
        var page = Show(new ScrollArea(new Element { FixedSize = new(600, 3000) }) { Place = Place.Center(600, 900) });
        Tab home = new();
        Show(new SwitchMenu(home, home) { Place = Place.At(0.5f, 0, 700, 190) });
        Host.Wheel((home.ViewBox.Min + home.ViewBox.Max) / 2, -1);
        Host.Step(60);
        Assert.True(page.Offset > 100);
    }

    [Theory, InlineData("a", "a!"), InlineData("cab", "a+ a- b+ b- c+")]
    public void Slides_are_shown_in_order_and_the_last_one_stays(string names, string expected)
    {
        var (slides, log) = (SlideHost(), new List<string>());
        foreach (var name in names)
            slides.Inject(new Slide(name, log)).Forget();
        Assert.Empty(Host.FindAll<SlideView>());
        Host.Until(slides.ActivateSliding());
        Assert.Equal(expected, string.Join(' ', log));
        Assert.Equal(names.Max().ToString(), Assert.Single(Host.FindAll<SlideView>()).InstanceID);
    }

    [Fact]
    public void A_cancelled_slide_show_removes_its_slides_and_those_still_loading()
    {
        var slides = SlideHost();
        var loading = new TaskCompletionSource();
        slides.Inject(new Slide('a', [])).Forget();
        slides.Inject(new Slide('b', [])).Forget();
        var late = slides.Inject(new Slide('c', []) { Loading = loading.Task });
        using var cancellation = new CancellationTokenSource();
        var show = slides.ActivateSliding(cancellation.Token);
        cancellation.Cancel();
        Host.Until(show);
        loading.SetResult();
        Host.Until(late);
        Assert.False(late.Result);
        Assert.Empty(slides.Get<SlideView>());
    }

    T Show<T>(T element)
        where T : Element
    {
        Host.Canvas.Add(element);
        Host.Services.InjectTree(element.Object);
        Host.Step();
        return element;
    }

    InfiniteScroll Carousel(InfiniteScroll scroll)
    {
        scroll.Content.Add(Enumerable.Range(0, 4).Select(_ => new Element()));
        scroll.Initialize(4, 4);
        return Show(scroll);
    }

    UIModuleSlideShowInjector SlideHost() =>
        Show(new UIModuleSlideRoot("slides")).Object.Add(new UIModuleSlideShowInjector());

    sealed class Tab : AbstractSwitchButton
    {
        public bool CanShow { get; set; } = true;
        public bool CanHide { get; set; } = true;
        public bool IsListed { get; set; } = true;
        public Task Hiding { get; set; } = Task.CompletedTask;
        public Action? Hidden { get; set; }
        public Action? Activated { get; set; }
        public bool IsShown { get; private set; }
        public override bool IsAvailable => IsListed;

        public override bool Show(out Task task)
        {
            task = Task.CompletedTask;
            return IsShown = CanShow;
        }

        public override bool Hide(out Task task)
        {
            task = Hiding;
            IsShown &= !CanHide;
            Hidden?.Invoke();
            return CanHide;
        }

        protected override void OnSetActive(bool active)
        {
            if (active)
                Activated?.Invoke();
        }
    }

    sealed class Announcements
    {
        public List<bool> IsHome { get; } = [];

        [EventHandler(SwitchMenuEvent.TAB_SWITCH)]
        void OnSwitch(bool isHomeTab) => IsHome.Add(isHomeTab);
    }

    sealed class Slide(char name, List<string> log)
        : UIModuleInjectionExtended(nameof(SlideView), "slides", name.ToString(), name)
    {
        public Task Loading { get; init; } = Task.CompletedTask;
        public List<string> Log => log;
    }

    sealed class SlideView : UIInjectionView<Slide>
    {
        protected override Element Build() => new();

        protected override Task OnInitialize(CancellationToken ct) => Injection.Loading;

        protected override Task ShowProcess(bool immediate, CancellationToken ct) => Record(immediate ? "!" : "+", ct);

        protected override Task HideProcess(bool immediate, CancellationToken ct) => Record("-", ct);

        Task Record(string step, CancellationToken ct)
        {
            Injection.Log.Add(InstanceID + step);
            return Object.Scene!.Loop.NextFrame(ct);
        }
    }
}
