namespace Kernel.Tests.Animations;

public class ViewInjectionTests
{
    [Fact]
    public void Views_are_looked_up_when_the_turn_comes_and_made_when_missing()
    {
        using var screen = new TestScreen();
        var (known, missing) = (new TestModel(1), new TestModel(2));
        var existing = screen.CreateObjectView(known);
        var animation = new Many([known, missing]);

        screen.Commit(g =>
        {
            g.Add("before", new Touch(2, missing));
            g.Add("many", animation);
        });
        Assert.Equal(1, screen.ViewCount);
        screen.Step(2);

        Assert.Equal([existing, screen.FindView<TestView>(missing)], animation.Views);
    }

    [Theory]
    [InlineData(ViewKind.None)]
    [InlineData(ViewKind.Broken)]
    public void An_animation_without_its_view_is_left_out_and_frees_its_objects(ViewKind kind)
    {
        using var screen = new TestScreen();
        var model = new TestModel(1, kind);
        screen.Host.Expect("Can't start GraphAnim bad");

        var timeline = screen.Play(g =>
        {
            g.Add("bad", new Count(9, model), onStart: () => Assert.Fail("It has no view"));
            g.Add("next", new Touch(1, model));
        });

        Assert.Equal("next:0-1", timeline);
        Assert.False(screen.Graph.IsLocked(model));
    }

    [Fact]
    public void Flags_decide_what_a_missing_view_means()
    {
        using var screen = new TestScreen();
        var model = new TestModel(1);
        var (skipped, without, hidden) = (new OnlyWithView(model), new WithoutView(model), new Hidden(model));

        screen.Play(g => g.Add("skipped", skipped));
        screen.Play(g => g.Add("without", without));
        Assert.Equal((false, true, 0), (skipped.HasPlayed, without.HasPlayed, screen.ViewCount));
        screen.Play(g => g.Add("hidden", hidden));
        Assert.False(screen.FindView<TestView>(model)!.Object.IsActiveSelf);
    }

    [Fact]
    public void Every_animation_of_the_level_declares_its_fields_soundly()
    {
        var classes = typeof(GraphAnim)
            .Assembly.GetTypes()
            .Where(type =>
                type is { IsAbstract: false, ContainsGenericParameters: false } && type.IsSubclassOf(typeof(GraphAnim))
            );

        Assert.All(classes, type => GraphAnimationInjector.Of(type));
    }

    sealed class Many(TestModel[] models) : ImmediateGraphAnim
    {
        [LayoutRef]
        readonly TestModel[] _models = models;

        [LayoutInjectView(nameof(_models))]
        public readonly TestView[] Views = [];

        public override void CompleteImmediately() { }
    }

    abstract class Noting : ImmediateGraphAnim
    {
        public bool HasPlayed { get; private set; }

        public override void CompleteImmediately() => HasPlayed = true;
    }

    sealed class OnlyWithView(TestModel model) : Noting
    {
        [LayoutRef]
        readonly TestModel _model = model;

        [LayoutInjectView(nameof(_model), LayoutInjectViewFlags.SkipAnimationIfNotExist)]
        public TestView? View = null;
    }

    sealed class WithoutView(TestModel model) : Noting
    {
        [LayoutRef]
        readonly TestModel _model = model;

        [LayoutInjectView(nameof(_model), LayoutInjectViewFlags.AllowNull)]
        public TestView? View = null;
    }

    sealed class Hidden(TestModel model) : Noting
    {
        [LayoutRef]
        readonly TestModel _model = model;

        [LayoutInjectView(nameof(_model), LayoutInjectViewFlags.CreateAndDeactivateIfNotExist)]
        public TestView? View = null;
    }
}
