/*
 * Tests how views are created, placed, pooled, removed and animated for the models of a level.
 * Show loads a level, creates its views and puts the containers into their idle state, while Load
 * stops before the views exist, for the test that watches them appear. Every level gets its own
 * service scope below the one host, so views that one level returns to the pool can serve the
 * next. The last test supplies a minimal mechanic, Waking, to start the appearance by a request.
 */
using System.Numerics;
using Engine.Testing;
using Kernel.Blocks;
using Kernel.Level;
using Kernel.Processes;
using Kernel.Session;
using Kernel.Tests.Level;
using Kernel.Tests.Session;
using Kernel.View;

namespace Kernel.Tests.View;

public sealed class ViewManagerTests : IDisposable
{
    /// <summary>
    /// xUnit creates a new instance of the class for each test, so no test sees the pool or the log
    /// of another.
    /// </summary>
    readonly HeadlessHost _host = new(new OneLevel("").Install);

    public ViewManagerTests() => _host.Get<ProfileManager>().Initialize(new("tester"));

    public void Dispose() => _host.Dispose();

    [Fact]
    public void Views_are_at_the_positions_of_their_models()
    {
        var views = Show();
        var level = views.Level;

        foreach (var container in level.AllContainers)
        foreach (var cell in container.Slots)
        {
            var place = container.Position + new Vector3(cell.Position, 0);
            Assert.Equal(Flat(place), Flat(views.FindView<ContainerSlotView>(cell)!.Object.WorldPosition()));
            if (cell.Block is { } block)
                Assert.Equal(Flat(place), Flat(views.FindView<BlockColorView>(block)!.Object.WorldPosition()));
        }
        foreach (var slot in level.Conveyor.Slots)
            Assert.Equal(
                Flat(slot.Path.EvaluatePosition(slot.Progress)),
                Flat(views.FindView<ConveyorSlotView>(slot)!.Object.WorldPosition())
            );
    }

    [Fact]
    public void A_model_without_a_view_is_reported()
    {
        var views = Show();
        // Both messages are announced before the call that logs them.
        _host.Expect("View for UnknownModel not found");
        _host.Expect("View for UnknownModel not created");

        Assert.Null(views.CreateObjectView(new UnknownModel(999)));
    }

    [Fact]
    public void The_next_level_reuses_pooled_views()
    {
        var views = Show();
        // Leaves a visible trace on every view, so that a pooled view that isn't reset shows up in
        // the last assertion.
        foreach (var view in views.Views)
            view.Object.Scale = new(0.1f);
        var made = CountViews();
        views.ResetLevel();
        Assert.Empty(_host.FindAll<GraphObjectView>());

        Show();

        // Pooled views are counted too, so an equal number means that the second level made no new
        // ones.
        Assert.Equal(made, CountViews());
        Assert.All(_host.FindAll<GraphObjectView>(), view => Assert.Equal(1, view.Object.Scale.X, 0.05f));
    }

    [Fact]
    public void A_level_can_follow_within_the_same_frame()
    {
        var views = Show();
        var level = views.Level;
        views.Animations.AddAnimation("shake", new FeatureShakeAnim(level.AllContainers[0]));
        _host.Step(3);

        // No frame passes between the disposal and the new animation, which also has the same name
        // as the one that was cut off.
        views.DisposeLevel();
        views.Initialize();
        views.Animations.AddAnimation("shake", new FeatureShakeAnim(level.AllContainers[0]));
        _host.Until(() => !views.Animations.AnimationsGraph.IsLockedAny);

        // A shake moves its view. If the interrupted one left its offset behind, the view would
        // end up beside its model.
        Assert.Equal(
            level.AllContainers[0].Position,
            views.FindView<ContainerView>(level.AllContainers[0])!.Object.Position
        );
    }

    [Fact]
    public void Removing_a_view_removes_its_attached_views()
    {
        var views = Show();
        var level = views.Level;
        var container = level.AllContainers[0];
        var count = views.Views.Count;

        views.RemoveView(container);

        // The container, its slots and its blocks: with four cells, three of them filled, 1 + 4 +
        // 3 = 8 views go.
        var gone = 1 + container.Slots.Count + container.Slots.Count(cell => !cell.IsEmpty);
        Assert.Equal(count - gone, views.Views.Count);
        Assert.False(views.TryGetView(container.Slots[0], out _));
        // The container can get a view again, so the removal has released its ID.
        Assert.NotNull(views.CreateObjectView(container));
    }

    [Fact]
    public void A_view_that_fails_leaves_nothing_behind()
    {
        var views = Show();
        var level = views.Level;
        // The block has the ID of a container that already has a view, so its own view can't be
        // registered.
        var twin = new BlockColorData
        {
            ID = level.AllContainers[0].ID,
            OwnerID = level.AllContainers[0].Slots[0].ID,
        }.ToModel();

        Assert.ThrowsAny<Exception>(() => views.CreateObjectView(twin));

        // The failed attempt must neither replace the container's view nor leave a half-made block
        // view in the scene.
        Assert.IsType<ContainerView>(views.FindView<GraphObjectView>(level.AllContainers[0]));
        Assert.DoesNotContain(_host.FindAll<BlockColorView>(), view => view.Model == twin);
    }

    [Fact]
    public void Idle_views_do_not_allocate()
    {
        Show();
        // Lets one-time work of the first frames finish before the measurement.
        _host.Step(10);

        Assert.Equal(0, Allocations.Of(() => _host.Step(600)));
    }

    [Fact]
    public void Effects_leave_the_screen_even_when_they_fail()
    {
        var views = Show();
        var good = views.PlayEffect<LandingEffect>(default);
        var bad = views.PlayEffect<LandingEffect>(default, _ => throw new InvalidOperationException("no color"));

        // The callback runs inside PlayEffect, so the failure is known without a step, and it is
        // held in the task instead of being thrown.
        Assert.True(bad.IsFaulted);
        _host.Until(good);
        Assert.Empty(_host.FindAll<LandingEffect>());
    }

    [Fact]
    public void Containers_appear_from_the_bottom_layer_up_and_row_by_row()
    {
        var plan = new MechanicPlan(new LevelViews(), new Waking());
        var views = Load();
        var level = views.Level;
        views.Initialize();
        var all = level
            .AllContainers.OrderBy(container => container.Layer)
            .Select(views.FindView<ContainerView>)
            .ToList();
        // Containers are invisible after Initialize until something makes them appear.
        Assert.All(all, view => Assert.Equal(0, view!.Root.Scale.X));

        plan.Processes.Create(level, views: views).Process(new Waking.Request());
        _host.Step(12);
        // After 12 frames, or 0.2 seconds, the lowest layer is past half its size and the next one
        // hasn't begun.
        Assert.True(all[0]!.Root.Scale.X > 0.5f && all[1]!.Root.Scale.X == 0);
        _host.Until(() => !views.Animations.AnimationsGraph.IsLockedAny);

        Assert.All(all, view => Assert.Equal(1, view!.Root.Scale.X));
    }

    ViewManager Show()
    {
        var views = Load();
        views.Initialize();
        // Without this the containers would stay at scale zero, as no request to appear is made
        // here.
        foreach (var container in views.Level.AllContainers)
            views.FindView<ContainerView>(container)!.PlayAnimation(ContainerViewAnimation.Idle);
        return views;
    }

    int CountViews()
    {
        var all = new List<GraphObjectView>();
        // Includes inactive objects, and with them the views that wait in the pool.
        _host.Loop.Scene.Root.Collect(all, inactive: true);
        return all.Count;
    }

    /// <summary>Loads a level without its views.</summary>
    ViewManager Load()
    {
        var data = new TestLevel(5, 5, slots: 6);
        data.Container("0:1 1/0:0 1:1");
        data.Container("2:2 0/2:0 2:1").Position = new(1, 2, -1);
        // A fresh scope for each call gives each level its own model and view manager on the same
        // host.
        var scene = _host.Services.CreateSub();
        CoreKernelInstaller.Install(scene);
        var level = scene.Get<LevelModel>();
        level.SetData(data.Data);
        level.Initialize();
        level.UserProcesses = 1;
        return scene.Get<ViewManager>();
    }

    /// <summary>Handles the request that starts a level.</summary>
    sealed class Waking : IMechanic
    {
        public void Describe(MechanicPlan plan) => plan.Process<AwakeBuilder>();

        /// <summary>
        /// Its object type matches the one in the builder's attribute, which ties the request to
        /// AwakeBuilder.
        /// </summary>
        public sealed class Request : ILevelObject
        {
            public int ID => 0;
            public LevelObjectType ObjectType => LevelObjectType.Awake;
        }

        sealed class Data : DataProcess
        {
            /// <summary>
            /// Appearing changes nothing in the model.
            /// </summary>
            public override void Process(in ProcessingContext context) { }
        }

        [ProcessBuilder(FeatureProcessType.Awake, LevelObjectType.Awake)]
        sealed class AwakeBuilder : FeatureProcessBuilder<Request, Data, NoViewProcess>
        {
            protected override bool PrepareForBuild(Request request) => true;

            protected override void InitializeData(Data data) { }
        }
    }

    /// <summary>
    /// Drops the depth, so only the place on the screen is compared, and rounds away float errors
    /// that would break an exact comparison.
    /// </summary>
    static Vector2 Flat(Vector3 v) => new(MathF.Round(v.X, 4), MathF.Round(v.Y, 4));

    sealed record UnknownModel(int ID) : IGraphModel;
}
