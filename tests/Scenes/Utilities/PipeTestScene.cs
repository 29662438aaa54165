using System.Numerics;
using Engine.Graphics;
using Engine.Testing;
using Kernel.Art;
using Kernel.Blocks;
using Kernel.Pipes;

namespace Scenes;

public sealed class PipeTestScene : TestScene
{
    const float Radius = 0.55f;

    readonly Label _state = new(TextKind.Heading);
    readonly Train _train = new();

    public override string About => "blocks are pushed along a track; click one to remove it";

    public override void Build(DependencyContainer services)
    {
        var level = services.Get<Scene>().Root.AddChild("Level");
        var camera = level.AddChild("Camera").Add(new Camera { HalfHeight = 10 });
        var controller = new TrainController(_train, level.AddChild("Track").Add(new Track()));
        level.Add(
            new Ticker(dt =>
            {
                controller.Tick(dt);
                _state.SetLiteral(_train.State.ToString());
            })
        );
        _train.State = PipeState.Ready;

        var canvas = services.Get<Canvas>();
        canvas.Add(new Backdrop());
        canvas.Add(new LevelView(level, camera));
        var bar = new Column { _state, new Button("Roll back", () => _train.Rollback(4)) };
        bar.Place = Place.Bottom(240, 60);
        canvas.Add(bar);
    }

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        host.Until(() => _train.GetItems().Count() == 16, 2000);
        shoot("-running");
        var clicked = _train.GetItems().ElementAt(6);
        host.Click(host.Find<LevelView>().ToViewPoint(clicked.Object.WorldPosition()));
        host.Until(() => _train.GetItems<IPipeHollowSection>().Any(), 1);
        shoot("-gap");
        host.Until(() => !_train.GetItems<IPipeHollowSection>().Any());
        host.Until(() => _train.State == PipeState.Overflow, 3000);
        host.Step();
        shoot("-overflow");
        host.Click("Roll back");
        host.Until(() => !_train.DampeningSpring!.IsGrowing);
        shoot("-rollback");
    }

    sealed class Ticker(Action<float> tick) : Component
    {
        protected override void Update(float dt) => tick(dt);
    }

    sealed class Rider(int id) : Component, IPipeItemSection, IPipeSectionView
    {
        Vector3 _position;

        public int ID => id;
        public float Radius => PipeTestScene.Radius;
        public bool IsTransparent => false;

        public void Tick(float deltaTime) { }

        public void UpdateSection(int splineIndex, float progress, Vector3 position) => _position = position;

        public void SetActive(bool isActive) => Object.IsActiveSelf = isActive;

        public void UpdateData(float deltaTime) => Object.Position = _position;
    }

    sealed class Train()
        : PipeModel<Rider, SplineData[]>(
            [
                Through(TangentMode.Smooth, new(-4, 8), new(2, 8), new(4, 6), new(2, 4), new(-2, 4)),
                Through(TangentMode.Smooth, new(-2, 4), new(-4, 2), new(-2, 0), new(3, 0)),
                Through(TangentMode.Linear, new(3, 0), new(3, -4), new(-3, -4)),
            ],
            new(growSpeed: 1.5f, inflationSpeed: 0.5f),
            new(0.005f),
            new(8)
        )
    {
        public override IReadOnlyList<SplineData> SplineDatas => Data;

        static SplineData Through(TangentMode mode, params Vector2[] points)
        {
            var data = new SplineData();
            data.UpdateKnots([.. points.Select(point => new BezierKnotData(new(new Vector3(point, 0)), mode))]);
            return data;
        }
    }

    sealed class Track : Component, IPipeModelView
    {
        public SplineContainer SplineContainer => field ??= Object.Add<SplineContainer>();
        public SplineRenderer SplineRenderer => field ??= Object.Add<SplineRenderer>();

        public void Initialize()
        {
            SplineRenderer.Settings = new(Color.Parse("6A64A8"));
            SplineRenderer.Initialize(1.4f);
            SplineRenderer.SetColor(2, Color.Parse("C2587A"));
        }
    }

    sealed class TrainController : PipeController<Train, Rider>
    {
        Rider _next = new(0);

        public TrainController(Train train, Track track)
            : base(train, track)
        {
            train.ItemRemoved += rider => rider.Object.Destroy();
            train.ItemAdded += rider =>
            {
                var view = track.Object.AddChild($"Rider {rider.ID}");
                view.Add(rider);
                view.Add(
                    new SpriteView(
                        new(theme => BlockArt.Block(theme, BlockColorPalette.All[rider.ID % 6], BlockShape.Cylinder))
                    )
                );
                view.Add(new HitArea(new(2 * Radius), () => train.Remove(rider, addHollow: true)));
            };
        }

        public override IPipeSectionView GetItemView(IPipeItemSection item) => (Rider)item;

        protected override Rider GetNextSpawnItem() => _next;

        protected override Rider ShiftSpawnItem()
        {
            var taken = _next;
            _next = new(taken.ID + 1);
            return taken;
        }
    }
}
