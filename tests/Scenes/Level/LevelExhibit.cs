using System.Numerics;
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
    public override string About => "a level as it lies on the table: trays, blocks, belt and the line below it";

    Canvas _canvas = null!;
    LevelModel _level = null!;
    ViewManager _views = null!;

    public override void Build(Container services)
    {
        _canvas = services.Get<Canvas>();
        _level = new LevelModel(KernelMechanics.Plan, new ConveyorSegmentsConfig(), new ViewConfig());
        _level.SetData(LevelData.Parse(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "Level", "060.json"))));
        _level.Initialize();
        _views = new ViewManager(_level, KernelMechanics.Plan, new ViewPool(services.Get<Loop>()), services.Get<Loop>());
        Ride(0);
        TakeSome();
        _views.Initialize();

        var board = _views.Scene.CreateView();
        board.Place = Place.Fill(40, 220, 40, 300);
        _canvas.Add(new Backdrop());
        _canvas.Add(board);
        var size = _level.Bounds.Size;
        _views.Scene.Camera.Object.Position = _level.Bounds.Center;
        _views.Scene.Camera.HalfHeight = Math.Max(size.Y, size.X * 1.4f) / 2;
        foreach (var container in _level.AllContainers) _views.FindView<ContainerView>(container)?.PlayAnimation(ContainerViewAnimation.Appear);
    }

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        host.Step(30);
        shoot("-light");
        _canvas.Theme = Theme.Dark;
        host.Step();
        shoot("-dark");
    }

    /// <summary>As in the middle of a game: some blocks ride, some wait in line.</summary>
    void TakeSome()
    {
        var taken = _level.AllContainers.SelectMany(container => container.Slots).Select(slot => slot.Block).OfType<IBlockColorFeature>()
            .Where(block => !block.IsBlocked).Take(9).ToList();
        foreach (var block in taken)
        {
            _level.TryGetObject<ContainerSlotModel>(block.OwnerID, out var cell);
            cell!.RemoveFeature(block);
            var i = taken.IndexOf(block);
            if (i % 2 == 0) _level.Conveyor.Unloader.AddFeature(block);
            else _level.Conveyor.Slots[i].AddFeature(block);
        }
    }

    /// <summary>Spreads everything on the belt evenly.</summary>
    void Ride(float moved)
    {
        Spread(_level.Conveyor.Slots, moved);
        Spread(_level.Conveyor.Arrows, moved + _level.Conveyor.Loop.Count / (2f * _level.Conveyor.Slots.Count));
    }

    void Spread(IReadOnlyList<ConveyorRiderModel> riders, float moved)
    {
        var lap = _level.Conveyor.Loop;
        for (var i = 0; i < riders.Count; i++)
        {
            for (var back = 0.05f; back >= 0; back -= 0.05f)
            {
                var at = (moved - back + lap.Count + (float)lap.Count * i / riders.Count) % lap.Count;
                var path = lap[(int)at].Paths[0];
                riders[i].SyncSteps();
                riders[i].ApplyStep(new() { Path = path, Progress = at % 1, Position = path.EvaluatePosition(at % 1) });
            }
        }
    }
}
