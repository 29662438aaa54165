using System.Collections;
using Engine;
using Engine.Graphics;
using Engine.Testing;
using Kernel;
using Kernel.Animations;
using Kernel.Blocks;
using Kernel.Containers;
using Kernel.Conveyor;
using Kernel.Level;
using Kernel.View;

namespace Scenes.Level;

public sealed class LevelExhibit : Exhibit
{
    public override string About => "a level on the table: it appears, its belt runs, and blocks hop into their wells";

    Canvas _canvas = null!;
    LevelModel _level = null!;
    ViewManager _views = null!;

    public override void Build(Container services)
    {
        var loop = services.Get<Loop>();
        _canvas = services.Get<Canvas>();
        _level = new LevelModel(KernelMechanics.Plan, new ConveyorSegmentsConfig(), new ViewConfig());
        _level.SetData(LevelData.Parse(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "Level", "030.json"))));
        _level.Initialize();
        _views = new ViewManager(_level, KernelMechanics.Plan, new ViewPool(loop), loop, new Random(1));
        TakeSome();
        loop.Run(Ride(loop));
        _views.Initialize();

        var size = _level.Bounds.Size;
        _views.Scene.Camera.Object.Position = _level.Bounds.Center;
        _views.Scene.Camera.HalfHeight = Math.Max(size.Y, size.X * 1.4f) / 2;
        _views.Scene.View.Place = Place.Fill(40, 220, 40, 300);
        _canvas.Add(new Backdrop());
        _canvas.Add(_views.Scene.View);
        _canvas.Add(new Button("Hop", Hop) { Place = Place.Bottom(126, 90) });

        using var graph = _views.Animations.GetBuilder();
        var containers = _level.AllContainers;
        for (var i = 0; i < containers.Count; i++)
            graph.Add("appear", new ContainerAppearAnimation(containers[i], 0.5f * i / containers.Count));
    }

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        host.Step(24);
        shoot("-appears");
        host.Step(40);
        shoot("-light");
        Hop();
        host.Step(24);
        shoot("-flight");
        host.Step(12);
        shoot("-landing");
        _canvas.Theme = Theme.Dark;
        host.Step(60);
        shoot("-dark");
    }

    /// <summary>As in the middle of a game: some blocks ride, some wait in line.</summary>
    void TakeSome()
    {
        var taken = _level.AllContainers.SelectMany(container => container.Slots)
            .Where(slot => slot.Block is IBlockColorFeature { IsBlocked: false }).Take(9).ToList();
        for (var i = 0; i < taken.Count; i++)
        {
            var block = taken[i].Block!;
            taken[i].RemoveFeature(block);
            if (i % 2 == 0) _level.Conveyor.Unloader.AddFeature(block);
            else _level.Conveyor.Slots[i].AddFeature(block);
        }
    }

    /// <summary>Everybody on the belt moves into the free wells.</summary>
    void Hop()
    {
        var wells = _level.AllContainers.Where(container => !container.IsBlocked)
            .SelectMany(container => container.Slots).Where(slot => slot.IsEmpty).ToList();
        using var graph = _views.Animations.GetBuilder();
        foreach (var (carrier, well) in _level.Conveyor.Slots.Where(slot => !slot.IsEmpty).Zip(wells))
        {
            var block = (BlockColorModel)carrier.Block!;
            carrier.RemoveFeature(block);
            well.AddFeature(block);
            graph.Add("hop", new HopAnimation(block, well));
        }
    }

    /// <summary>Spreads everything on the belt evenly, and moves it on.</summary>
    IEnumerator Ride(Loop loop)
    {
        for (var moved = 0f; ; moved += loop.Frame.Delta)
        {
            Spread(_level.Conveyor.Slots, moved);
            Spread(_level.Conveyor.Arrows, moved + _level.Conveyor.Loop.Count / (2f * _level.Conveyor.Slots.Count));
            yield return null;
        }
    }

    void Spread(IReadOnlyList<ConveyorRiderModel> riders, float moved)
    {
        var lap = _level.Conveyor.Loop;
        for (var i = 0; i < riders.Count; i++)
        {
            var at = (moved + (float)lap.Count * i / riders.Count) % lap.Count;
            var path = lap[(int)at].Paths[0];
            riders[i].SyncSteps();
            riders[i].ApplyStep(new() { Path = path, Progress = at % 1, Position = path.EvaluatePosition(at % 1) });
        }
    }

    sealed class HopAnimation(BlockColorModel block, ContainerSlotModel well) : FlyBlockToSlotBaseAnimation
    {
        [LayoutRef] readonly BlockColorModel _block = block;
        [LayoutInjectView(nameof(_block))] readonly BlockColorView _blockView = null!;
        [LayoutRef] readonly ContainerSlotModel _well = well;
        [LayoutInjectView(nameof(_well))] readonly ContainerSlotView _wellView = null!;

        public override IEnumerator Play()
        {
            yield return Fly(_blockView, _block, _wellView.Object);
            CompleteImmediately();
        }

        public override void CompleteImmediately() => _wellView.Attach(_blockView);

        protected override void OnDrop() => Views.FindView<ContainerView>(_well.OwnerModel)?.PlayAnimation(ContainerViewAnimation.React);
    }
}
