using Xunit;

namespace Engine.Tests;

public class ContainerTests
{
    readonly DependencyContainer _container = new("Project");

    [Fact]
    public void Cyclic_members_are_filled_before_injection_methods_run()
    {
        _container.Bind<Left>().Eager();
        _container.Bind<Right>();
        _container.Start();

        Assert.Same(_container.Get<Right>(), _container.Get<Left>().Other);
        Assert.True(_container.Get<Left>().SawOtherFilled);
    }

    sealed class Left
    {
        [Inject]
        public readonly Right Other = null!;
        public bool SawOtherFilled;

        [Inject]
        void Meet() => SawOtherFilled = Other.Other == this;
    }

    sealed class Right
    {
        [Inject]
        public readonly Left Other = null!;
    }

    [Fact]
    public void Base_class_comes_first_and_the_hook_last()
    {
        var steps = new List<string>();
        _container.Bind(steps);
        _container.Injected = (o, plan, _) =>
        {
            if (o is Derived)
                steps.Add($"hook {plan.Type.Name}");
        };
        _container.Create<Derived>();

        Assert.Equal(["base", "overridden", "derived", "hook Derived"], steps);
    }

    class Base
    {
        [Inject]
        protected readonly List<string> Steps = null!;

        [Inject]
        void Ready() => Steps.Add("base");

        [Inject]
        protected virtual void Set() => Steps.Add("not called");
    }

    sealed class Derived : Base
    {
        [Inject]
        void ReadyToo() => Steps.Add("derived");

        [Inject]
        protected override void Set() => Steps.Add("overridden");
    }

    [Fact]
    public void Lists_start_with_the_parents_bindings()
    {
        _container.Bind(new Named("b"));
        _container.Bind(new Named("a"));
        var scene = _container.CreateSub("Scene");
        scene.Bind(new Named("c"));

        Assert.Equal("bac", string.Concat(scene.All<INamed>().Select(n => n.Name)));
        Assert.Equal("bac", string.Concat(scene.Get<IReadOnlyList<INamed>>().Select(n => n.Name)));
        Assert.Equal("c", Assert.Single(scene.Own<INamed>()).Name);
        Assert.Equal("c", scene.Get<INamed>().Name);
    }

    interface INamed
    {
        string Name { get; }
    }

    sealed class Named(string name) : INamed
    {
        public string Name => name;
    }

    [Fact]
    public void A_binding_for_one_consumer_is_hidden_from_others()
    {
        _container.Bind(new Named("general"), typeof(INamed));
        _container.Bind(new Named("own"), typeof(INamed)).OnlyFor<Picky>();
        _container.Bind(new Named("by id"), typeof(INamed)).Id("special");
        _container.BindIfUnbound<INamed, Nameless>();

        Assert.Equal("own", _container.Create<Picky>().Name.Name);
        Assert.Equal("general", _container.Get<INamed>().Name);
        Assert.Equal("by id", _container.Get<INamed>("special").Name);
        Assert.Equal("general", Assert.Single(_container.All<INamed>()).Name);
        Assert.Null(_container.TryGet<INamed>("unknown"));
    }

    sealed class Picky
    {
        [Inject]
        public readonly INamed Name = null!;
    }

    sealed class Nameless : INamed
    {
        public string Name => "";
    }

    /// <summary>Repeats five times to cover the compiled accessors, which take over on the third use.</summary>
    [Fact]
    public void Optional_dependencies_keep_their_defaults()
    {
        for (var i = 0; i < 5; i++)
        {
            var made = _container.Create<Undemanding>("extra");
            Assert.Equal((7, 3, 0, null, "extra"), (made.Count, made.Given, made.Empty, made.Missing, made.Text));
            Assert.Equal((4, default(Color), null), made.FromMethod);
        }
    }

    sealed class Undemanding(int given = 3, [Inject(Optional = true)] int empty = default)
    {
        public int Given => given;
        public int Empty => empty;

        [Inject(Optional = true)]
        public readonly int Count = 7;

        [Inject(Optional = true)]
        public readonly Picky? Missing = null;

        [Inject]
        public string Text { get; private set; } = "";
        public (int, Color, int?) FromMethod;

        [Inject]
        void Set(int number = 4, Color color = default, int? none = null) => FromMethod = (number, color, none);
    }

    [Fact]
    public void Services_start_in_binding_order_and_are_disposed_in_reverse()
    {
        var steps = new List<string>();
        _container.Bind(steps);
        _container.Bind<Late>().Eager();
        _container.Bind<First>().Eager();
        _container.Bind<Second>();
        _container.Closed = container => steps.Add($"closed {container.ContextId}");
        _container.Start();
        _container.CreateSub("Scene").Bind<First>().Eager();
        Assert.Equal(["made Late", "made First", "made Second", "initialised Second"], steps);

        steps.Clear();
        _container.Dispose();
        _container.Dispose();
        Assert.Equal(["closed Scene", "disposed Second", "disposed First", "late Late", "closed Project"], steps);
    }

    sealed class Late : ILateDispose
    {
        [Inject]
        readonly List<string> _steps = null!;

        [Inject]
        void Made() => _steps.Add("made Late");

        public void LateDispose() => _steps.Add("late Late");
    }

    sealed class First : IDisposable
    {
        [Inject]
        readonly List<string> _steps = null!;

        [Inject]
        void Made() => _steps.Add("made First");

        public void Dispose() => _steps.Add("disposed First");
    }

    sealed class Second(List<string> steps) : IInitialize, IDisposable
    {
        [Inject]
        void Made() => steps.Add("made Second");

        public void Initialize() => steps.Add("initialised Second");

        public void Dispose() => steps.Add("disposed Second");
    }

    [Fact]
    public void Constructor_arguments_are_fully_injected()
    {
        _container.Bind<Left>();
        _container.Bind<Right>();
        Assert.True(_container.Create<Builder>().WasComplete);
    }

    sealed class Builder(Left left)
    {
        public readonly bool WasComplete = left.SawOtherFilled;
    }

    [Fact]
    public void Errors_name_the_consumer_and_the_dependency()
    {
        _container.Bind(new Named("1"));
        _container.Bind(new Named("2"));
        _container.Bind<Chicken>();
        _container.Bind<Egg>();

        Assert.Equal(
            "No binding for Right in container 'Project' (needed by Left)",
            Fails(() => _container.Create<Left>())
        );
        Assert.Equal("Several bindings of INamed in 'Project': Named, Named", Fails(() => _container.Get<INamed>()));
        Assert.StartsWith("Chicken has a constructor dependency cycle", Fails(() => _container.Get<Chicken>()));
    }

    static string Fails(Action action) => Assert.Throws<InvalidOperationException>(action).Message;

    sealed class Chicken(Egg egg)
    {
        public Egg Egg => egg;
    }

    sealed class Egg(Chicken chicken)
    {
        public Chicken Chicken => chicken;
    }

    [Fact]
    public void A_failure_leaves_no_half_filled_service_behind()
    {
        _container.Bind<Left>();
        _container.Bind<Right>();
        _container.Bind<Hungry>();
        Assert.Contains("No binding for Picky", Fails(() => _container.Get<Hungry>()));
        Assert.Contains("No binding for Picky", Fails(() => _container.Get<Hungry>()));

        _container.Bind(new Named(""));
        _container.Bind<Picky>();
        Assert.NotNull(_container.Get<Hungry>().Last);
        Assert.True(_container.Get<Left>().SawOtherFilled);
    }

    sealed class Hungry
    {
        [Inject]
        public readonly Left First = null!;

        [Inject]
        public readonly Picky Last = null!;
    }

    [Fact]
    public void A_throwing_injection_method_does_not_stop_the_others()
    {
        _container.Bind<Thrower>();
        _container.Bind<Patient>();

        Assert.Equal("no", Fails(() => _container.Get<Patient>()));
        Assert.True(_container.Get<Patient>().IsReady);
    }

    sealed class Thrower
    {
        [Inject]
        void Fail() => throw new InvalidOperationException("no");
    }

    sealed class Patient
    {
        [Inject]
        public readonly Thrower Neighbour = null!;
        public bool IsReady;

        [Inject]
        void Ready() => IsReady = true;
    }
}
