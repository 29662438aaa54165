/*
 * A gallery of interface parts spread over the pages of a tab menu. Build makes the pages and
 * tabs, puts them on the canvas, injects services into the whole tree and switches to the first
 * tab; Play drags the carousels, runs the slide show and clicks through the other tabs. Pages sit
 * together in one holder and start inactive, and a tab shows or hides its own page when it is
 * switched. The slide show is tied together by a shared root name and by the view's class name.
 */
using System.Numerics;
using Engine.Graphics;
using Engine.Testing;

namespace Scenes.Kit;

public sealed class ComponentsTestScene : TestScene
{
    const string SlideRoot = "slides";

    static readonly Tone[] Tones = [Toy.Azure, Toy.Flame, Toy.Leaf, Toy.Lilac];

    /// <summary>
    /// Holds the pages of all tabs on top of each other; which one is seen depends only on its
    /// active flag.
    /// </summary>
    readonly Element _pages = new() { Place = Place.Fill(0, 40, 0, 230) };
    DependencyContainer _services = null!;

    public override string About =>
        "a tab menu over carousels, a slide show, text effects, particles and visual groups";

    public override void Install(DependencyContainer services) =>
        UIServices.Install(services, new ActionPriorityConfig());

    public override void Build(DependencyContainer services)
    {
        _services = services;
        // The result is dropped: the call is there to have the container create the templates
        // before any element is built.
        services.Get<UITemplates>();
        var canvas = services.Get<Canvas>();
        var home = Tab("Scroll", PrizeArt.Wheel, Carousels());
        var locked = Tab("Locked", PrizeArt.Crown, new());
        var hidden = Tab("Hidden", PrizeArt.Ticket, new());
        // home is passed twice, once on its own ahead of the list and once as the second of the
        // five tabs, so it must be a single instance made beforehand.
        var menu = new SwitchMenu(
            home,
            Tab("Text", IconArt.Wand, Texts()),
            home,
            Tab("Groups", IconArt.Gift, Groups(canvas)),
            locked,
            hidden
        )
        {
            Place = Place.Bottom(),
            ReducedLayoutActiveButtonWidthRatio = 1.3f,
        };
        locked.SetLockedState(true);
        hidden.IsListed = false;
        canvas.Add([new Backdrop(), _pages, menu]);
        // Injection covers what hangs under the canvas at this moment, so it comes after Add.
        // Elements added later need their own call.
        services.InjectTree(canvas.Object);
        // IsListed is a plain property that tells nobody when it changes, so the menu has to be
        // refreshed after the hidden tab is unlisted. Switching comes last, because every page is
        // inactive until then.
        menu.RefreshAvailability();
        home.Switch();
    }

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        host.Step(30);
        // Drags each carousel 200 to the left from its middle, so the picture shows it moved from
        // its starting item.
        foreach (var carousel in host.FindAll<InfiniteScroll>())
            host.Drag(Middle(carousel), Middle(carousel) - new Vector2(200, 0));
        host.Click("Slides");
        host.Step(50);
        shoot("-carousels");
        // Locked is clicked as well, to show how the menu answers when a tab refuses to open.
        foreach (var tab in (string[])["Text", "Groups", "Locked"])
        {
            host.Click(tab);
            host.Step(130);
            shoot($"-{tab.ToLowerInvariant()}");
        }

        static Vector2 Middle(Element element) => element.Object.WorldPosition().AsVector2();
    }

    static Label Caption(string text, float size = 60, string? language = null) =>
        new(TextKey.Literal(text))
        {
            Style = new(size, true),
            Ink = new(Color.White, Lettering.RimColor.ToColor()),
            Language = language,
        };

    /// <summary>
    /// Takes either separate elements or one ready sequence, as Groups does with its cards.
    /// </summary>
    static Column Page(params IEnumerable<Element> children)
    {
        var page = new Column { Align = Align.Stretch };
        page.Add(children);
        return page;
    }

    /// <summary>
    /// Gives the element back in its own type, so a component can be attached in the middle of an
    /// expression.
    /// </summary>
    static T With<T>(T element, Component component)
        where T : Element
    {
        element.Object.Add(component);
        return element;
    }

    static Column Carousel(bool isSimple)
    {
        var dots = new InfiniteScrollProgressView();
        var scroll = new InfiniteScroll
        {
            IsSimple = isSimple,
            ItemSize = 820,
            Spacing = 36,
            ProgressView = dots,
        };
        // The simple carousel uses coin pictures 0 to 3, the other 2 to 5, so the two differ at a
        // glance.
        foreach (var (i, tone) in Tones.Index())
            scroll.Content.Add(
                new Element
                {
                    new Picture(PrizeArt.Showcase(tone, new(820, 400), new(0.5f, 0.45f))),
                    new Picture(PrizeArt.Coins(i + (isSimple ? 0 : 2)), 380) { Place = Place.Center() },
                }
            );
        // Runs after the items are in the content, with a count of four for both arguments.
        scroll.Initialize(Tones.Length, Tones.Length);
        return Page(scroll, dots);
    }

    static Column Texts()
    {
        const string Arabic = "مكافأتك الكبيرة اليوم";
        var page = Page(
            Caption(""),
            With(Caption("Around a circle", 76), new RichTextCircleCurve { Radius = -600 }),
            With(
                Caption("Bent <color=yellow>letters</color> too", 76),
                new RichTextCircleCurve { Radius = 700, AllowDeformation = true }
            ),
            With(Caption(Arabic, 76, "ar"), new RichTextCircleCurve { Radius = -700 }),
            With(Caption("Along a gentle curve", 76), new RichTextCurve { Scale = 120 }),
            With(Caption("Leaning forward", 76), new RichTextSkew { Angle = 18 }),
            With(Caption("Loading...", 76), new TextAnimator()),
            With(Caption(Arabic, 76, "ar"), new TextAnimator())
        );
        page.Gap = 110;
        return page;
    }

    /// <summary>Copies of one clip that start at random points, and an icon that is scaled by the aspect ratio.</summary>
    Row Dancers(Canvas canvas)
    {
        // The body rises and falls along half a sine wave: height 0 at t = 0, 50 at t = 0.5 and 0
        // again at t = 1, so repeats join without a jump.
        var hop = new SkeletonClip("hop", 1).With("body", t =>
            Pose.Identity with
            {
                Position = Vector3.UnitY * 50 * MathF.Sin(t * MathF.PI),
            }
        );
        var row = new Row { Pack = Align.Center };
        foreach (var tone in Tones)
        {
            var gem = new Picture(PrizeArt.Gem(tone, 0), 110);
            var skeleton = gem.Object.Add(new Skeleton()).With("body", gem.Object).With(hop);
            // The row places the outer element while the clip moves the gem inside it, so layout
            // and animation don't fight over one position.
            row.Add(new Element { With(gem, new SkeletonAnimationRandomizer(skeleton, "hop")) });
        }
        var icon = With(
            new IconObjectView { FixedSize = new(160) },
            new AnimationCurveScaler(canvas, Curve.Line(0.6f, 1))
        );
        // The icon is injected here, ahead of the tree in Build, because the Reference set next is
        // resolved through services.
        _services.InjectTree(icon.Object);
        // GiftIcon is named through nameof, so renaming the class keeps the link.
        icon.Reference = new(nameof(GiftIcon));
        row.Add(icon);
        return row;
    }

    Column Carousels()
    {
        var root = new UIModuleSlideRoot(SlideRoot) { FixedSize = new(0, 260) };
        var slides = root.Object.Add(new UIModuleSlideShowInjector());
        return Page(
            Carousel(isSimple: false),
            Carousel(isSimple: true),
            root,
            new Wrap { new Button(TextKey.Literal("Slides"), () => Slide().Forget()) { FixedSize = new(400, 126) } }
        );

        // Clears earlier slides first, so pressing the button again starts over instead of piling
        // up. Each kind is injected in turn, and sliding begins only when all are in.
        async Task Slide()
        {
            slides.RejectAll();
            foreach (var kind in Enum.GetValues<ChestKind>())
                await slides.Inject(new ChestSlide(kind));
            await slides.ActivateSliding();
        }
    }

    Column Groups(Canvas canvas)
    {
        var random = _services.Get<Random>();
        var rows = Page(Tones.Select(tone => new Card { Caption("Clipped with its list", 44), Fountain(tone) }));
        var fan = new CurvedLayoutGroup
        {
            ItemSize = 170,
            CurveOffset = new(0, -150),
            FixedSize = new(0, 260),
        };
        // Doubling the four tones and taking five gives an odd number of gems, with the first tone
        // again at the end.
        fan.Add(Tones.Concat(Tones).Take(5).Select(tone => new Picture(PrizeArt.Gem(tone, 0))));
        var mask = new RoundedRectMaskGraphic
        {
            RadiusPixels = 70,
            FixedSize = new(220),
            Color = Toy.Night.Tint.ToColor(),
        };
        mask.Add(new Picture(PrizeArt.Piggy) { Place = Place.Center(300, 300) });
        var stack = new Autoscale { FixedSize = new(220) };
        stack.Add(Tones.Select(tone => new Picture(PrizeArt.Gem(tone, 1))));
        var mirrored = new Element { new Picture(PrizeArt.Piggy), With(Caption("ABC"), new NonMirrored()) };
        // A negative x scale flips the piggy; the caption carries NonMirrored to stay readable
        // inside the flipped parent.
        mirrored.Object.Scale = new(-1, 1, 1);
        var sized = With(
            new Picture(PrizeArt.Crown),
            new AspectRatioDependent(canvas) { DrivenScale = new(new(0.6f), new(1.2f)) }
        );
        var faded = With(new Row { Caption("Fading"), Caption("together") }, new AlphaGroup());
        var tinted = With(new Row { Caption("Tinted"), new Picture(ParticleArt.Spark, 90) }, new ColorGroup());
        // Called once the row has its children, so that there is something for the group to pick
        // up.
        tinted.Object.Get<ColorGroup>()!.AutoPickUp();
        var animate = new Button(TextKey.Literal("Animate"), () =>
        {
            // Neither animation is awaited, so the fade and the tint run side by side.
            faded.Object.Get<AlphaGroup>()!.AnimateAlpha(0, 1, 1).Forget();
            tinted.Object.Get<ColorGroup>()!.Animate(Color.White, Toy.Flame.Tint.ToColor(), 1).Forget();
        });
        var page = Page(
            new ScrollArea(rows) { FixedSize = new(0, 480) },
            fan,
            new Row { mask, stack, mirrored, sized },
            Dancers(canvas),
            faded,
            tinted,
            animate
        );
        page.Padding = new(60, 0);
        return page;

        // The emitter is a function, so each particle draws its own velocity. The upper bound of
        // Next is excluded: x runs from -200 to 199 and y from -260 to 259.
        UIParticleSystem Fountain(Tone tone) =>
            new(ParticleArt.Confetti)
            {
                FixedSize = new(300, 130),
                Rate = 40,
                Use3dRotation = true,
                Emitter = () =>
                    new()
                    {
                        Velocity = new(random.Next(-200, 200), random.Next(-260, 260)),
                        Size = 44,
                        Spin = 200,
                        TiltSpin = new(400, 0),
                        Seconds = 1,
                        Color = tone.Tint.ToColor(),
                    },
            };
    }

    /// <summary>
    /// Switches the page off before adding it to the holder; the returned tab keeps the page and
    /// turns it on when it becomes active.
    /// </summary>
    PageTab Tab(string title, Sprite icon, Element page)
    {
        page.Object.IsActiveSelf = false;
        _pages.Add(page);
        return new(icon, TextKey.Literal(title), page);
    }

    sealed class PageTab(Sprite icon, TextKey title, Element page) : SwitchButton(icon, title)
    {
        public bool IsListed { get; set; } = true;
        public override bool IsAvailable => IsListed;

        /// <summary>
        /// The base call runs even for a locked tab, so task is set on each path, but the result is
        /// then false.
        /// </summary>
        public override bool Show(out Task task) => base.Show(out task) && !IsLocked;

        protected override void OnSetActive(bool active) => page.Object.IsActiveSelf = active;
    }

    sealed class GiftIcon : UIBase
    {
        protected override Element Build() => new Picture(IconArt.Gift);
    }

    /// <summary>
    /// Its base gets the view's class name and the root's name, which must match the root made in
    /// Carousels. The chest kind supplies both a name and a number.
    /// </summary>
    sealed class ChestSlide(ChestKind kind)
        : UIModuleInjectionExtended(nameof(ChestSlideView), SlideRoot, kind.ToString(), (int)kind)
    {
        public ChestKind Kind => kind;
    }

    sealed class ChestSlideView : UIInjectionView<ChestSlide>
    {
        [Inject]
        readonly Loop _loop = null!;

        readonly Picture _chest = new();

        protected override Element Build() => _chest;

        protected override async Task ShowProcess(bool immediate, CancellationToken ct)
        {
            _chest.Sprite = RewardChestView.SpriteOf(Injection.Kind);
            // Slides in from the right: x is 700 at t = 0 and 0 at t = 1, and the easing
            // overshoots a little before settling. The delay then holds the chest in place, so the
            // show process lasts 1.1 in all.
            await _loop.Play(0.3f, t => _chest.Object.Position = new(700 * (1 - t), 0, 0), Ease.OutBack, ct);
            await _loop.Delay(0.8f, ct);
        }

        /// <summary>
        /// Carries on in the same direction, from 0 to -700, so the chest leaves on the side
        /// opposite to where it came in.
        /// </summary>
        protected override Task HideProcess(bool immediate, CancellationToken ct) =>
            _loop.Play(0.2f, t => _chest.Object.Position = new(-700 * t, 0, 0), Ease.InQuad, ct);
    }
}
