using Engine.Graphics;
using Engine.Testing;
using Timer = Core.UI.Timer;

namespace Scenes.Kit;

public sealed class ScreenPartsTestScene : TestScene
{
    public override string About =>
        "building blocks of feature screens: tooltips on all sides, lists, state views, slots, countdowns";

    Canvas _canvas = null!;

    public override void Install(DependencyContainer services)
    {
        UIServices.Install(services, new ActionPriorityConfig());
        services.Bind<RequirementChecker>();
    }

    public override void Build(DependencyContainer services)
    {
        _canvas = services.Get<Canvas>();
        DemoTexts.SetLanguage(_canvas, "en");
        services.Get<UITemplates>();
        var layers = new UIPool();
        _canvas.Add(new Backdrop());
        _canvas.Add(
            new Screen(
                () => _canvas.Theme = _canvas.Theme.IsDark ? Theme.Light : Theme.Dark,
                () => DemoTexts.NextLanguage(_canvas)
            )
        );
        _canvas.Add(layers);
        services.InjectTree(_canvas.Object);
    }

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        host.Step(60);
        foreach (
            var (theme, language) in ((Theme, string)[])[(Theme.Light, "en"), (Theme.Dark, "en"), (Theme.Light, "ar")]
        )
        {
            _canvas.Theme = theme;
            DemoTexts.SetLanguage(_canvas, language);
            host.Step();
            host.Click(host.Find<TooltipTextButton>());
            host.Step(40);
            shoot($"-{language}-{theme.Name}");
            host.Click(host.Find<TooltipTextButton>());
            host.Step(40);
        }
        DemoTexts.SetLanguage(_canvas, "en");
        host.Step();
        foreach (var target in host.FindAll<HintTarget>())
        {
            host.Click(target);
            host.Step(40);
            shoot($"-{target.Side}");
        }
        for (var i = 0; i < 3; i++)
            host.Click("more");
        host.Click("restart");
        host.Step(60);
        shoot("-more");
    }

    sealed class Screen : Column
    {
        readonly Plate _plate = new();
        readonly Label _warning = new("full", TextKind.Value);
        readonly StateViewContainer _look;
        readonly ListView _prizes = new(
            nameof(PrizeView),
            new Grid
            {
                Cell = new(200, 200),
                Columns = 4,
                Pack = Align.Center,
            }
        );
        readonly DynamicLayout _rows = new(new Row(), new Row()) { GroupSizeLimit = 4 };
        readonly SlotProgressBar _steps = new(5) { Value = 2 };
        readonly ProgressBar _progress = new(Theme.Go) { Value = 0.2f };
        readonly Timer _timer = new() { OverText = "free" };
        int _count = 5;

        public Screen(Action changeTheme, Action changeLanguage)
        {
            Place = Place.Fill(40, 50, 40, 40);
            Align = Align.Stretch;
            Gap = 30;
            _look = new()
            {
                new StateView<string>(key => _plate.Set(key, 12)) { ["Hard"] = "player", Default = "level" },
                new StateViewActivity(_warning, "Hard"),
            };
            var claim = new Button("claim", null, Theme.Gold) { ClickTimeout = 0.5f };
            claim.Object.Add(new ButtonAnimator { Breathing = true });
            Add(
                new Row
                {
                    new HintTarget(TooltipPosition.Right),
                    new Element { Grow = 1 },
                    new TooltipTextButton("explain"),
                    new SquareButton(Sign.Moon, changeTheme),
                    new SquareButton(Sign.Globe, changeLanguage),
                }
            );
            Add(new Row { _plate });
            Add(_warning);
            Add(
                new Card
                {
                    new Label("time", TextKind.Value) { Side = Side.Start, Grow = 1 },
                    _timer,
                }
            );
            Add(_steps);
            Add(_progress);
            Add(new Panel { _prizes });
            Add(new Wrap { new Button("more", More, Theme.Brand), new Button("restart", Restart, Theme.Steel) });
            Add(claim);
            Add(_rows);
            Add(new Element { Grow = 1 });
            Add(
                new Row
                {
                    new HintTarget(TooltipPosition.Above),
                    new Element { Grow = 1 },
                    new HintTarget(TooltipPosition.Auto),
                    new Element { Grow = 1 },
                    new HintTarget(TooltipPosition.Left),
                }
            );
        }

        protected override void Start()
        {
            _look.State = "Normal";
            _timer.Countdown(3725);
            Fill();
        }

        void More()
        {
            _count++;
            _look.State = _count % 2 == 0 ? "Normal" : "Hard";
            _steps.UpdateValue(_steps.Value + 1, instantly: false).Forget();
            _progress.UpdateValue(_progress.Value + 0.3f, instantly: false).Forget();
            Fill();
        }

        void Restart()
        {
            _timer.Countdown(0);
            _steps.UpdateValue(0, instantly: false).Forget();
        }

        void Fill()
        {
            _prizes.Spawn([.. Enumerable.Range(1, _count)]).Forget();
            _rows.Destroy();
            for (var i = 0; i < _count; i++)
                _rows.AddChild().Add(new Picture(IconArt.Chest, 64));
        }
    }

    sealed class PrizeView : ListViewComponent<int>
    {
        static readonly Sprite Gift = new(IconArt.Gift),
            Coin = new(IconArt.Coin);

        readonly Picture _picture = new(Coin, 120);
        readonly Label _amount = new(TextKind.Value);

        protected override Element Build() => new Column { _picture, _amount };

        protected override void OnInitialize()
        {
            _picture.Sprite = Model % 3 == 0 ? Gift : Coin;
            _amount.Set($"x{Model * 5}");
        }
    }

    sealed class HintTarget(TooltipPosition side) : SquareButton(Sign.Help, null, Theme.Gold)
    {
        [Inject]
        readonly TooltipController _tooltips = null!;

        public TooltipPosition Side => side;

        protected override void Click() =>
            _tooltips.Show(
                new TooltipModel(new TooltipParameters(this, side))
                    .AddContentText(new("player", 7))
                    .AddContent(new TooltipContentButtonInjection("play", _tooltips.Hide))
            );
    }
}
