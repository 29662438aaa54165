using Engine.Testing;

namespace Core.Tests.UI;

public sealed class GroupTests : IDisposable
{
    readonly UIFixture _ui = new();

    HeadlessHost Host => _ui.Host;

    public void Dispose() => _ui.Dispose();

    [Fact]
    public void A_state_button_switches_its_look_and_reports_only_clicks()
    {
        var (mark, changes) = (new Element(), 0);
        var button = _ui.Add(new StateButton([new StateViewActivity(mark, "On")]) { mark });
        button.Changed += () => changes++;
        Host.Step();
        Assert.False(mark.IsActive);
        Host.Click(button);
        Assert.True(mark.IsActive);
        button.SetState(false, notify: false);
        Assert.Equal((false, 1), (mark.IsActive, changes));
    }

    [Fact]
    public void A_group_can_ignore_the_settings_of_its_parents()
    {
        var clicks = 0;
        var button = new Button("Go", () => clicks++) { Place = Place.Center(300, 120) };
        _ui.Add(
                new Element
                {
                    Alpha = 0,
                    IsInteractable = false,
                    IgnoresPointer = true,
                }
            )
            .Add(button);
        var look = new StateViewContainer
        {
            new StateViewCanvasGroup(button) { ["Alone"] = new(1, IgnoreParentGroups: true), Default = new(1) },
        };
        var hidden = Host.Pixels();

        look.State = "Alone";
        Host.Click(button);
        Assert.Equal(1, clicks);
        Assert.NotEqual(hidden, Host.Pixels());

        look.State = "Joined";
        Host.Click(button);
        Assert.Equal(1, clicks);
        Assert.Equal(hidden, Host.Pixels());
    }

    [Fact]
    public void A_size_constraint_follows_its_source_on_one_axis()
    {
        var source = _ui.Add(new Element { Place = Place.Center(200, 80) });
        var target = _ui.Add(new Element());
        target.Object.Add(new SizeConstraint(source) { ForceWidth = true, Offset = new(20, 20) });
        Host.Step();
        source.Place = Place.Center(300, 80);
        Host.Step();
        Assert.Equal(new(320, 1920, 0), target.GetBounds().Size);
    }

    [Fact]
    public void Sorting_orders_add_up_to_the_nearest_root()
    {
        Element inner = [],
            middle = [inner];
        var root = _ui.Add(new Element { middle }).Object.Add(new CanvasSortOrderController(10, root: true));
        middle.Object.Add(new CanvasSortOrderController(3));
        inner.Object.Add(new CanvasSortOrderController(2));
        root.SetOrder(20);
        Host.Step();
        Assert.Equal(25, inner.Sorting);
    }

    [Fact]
    public void A_nested_alpha_group_follows_its_parent_through_its_curve()
    {
        var label = new Label();
        var parent = _ui.Add(new Element { new Element { label } })
            .Object.Add(new AlphaGroup { AutoValidate = false, Alpha = 0.4f });
        label.Object.Add(new AlphaGroup { SyncWithParent = true, ParentAlpha = new(new(0.5f, 0), new(1, 1)) });
        Assert.Equal(0.4f, label.Alpha);
        Host.Step();
        Assert.Equal((0.4f, 0), (parent.Alpha, label.Alpha));
    }

    [Fact]
    public void A_stack_that_is_too_high_shrinks_to_fit()
    {
        Element[] rows = [new() { FixedSize = new(600) }, new() { FixedSize = new(600) }];
        var stack = _ui.Add(new Autoscale { rows });
        stack.Place = Place.Center(600, 1000);
        Host.Step();
        Assert.Equal(
            [460f, 960, 1460],
            new[] { rows[1].ViewBox.Min.Y, rows[0].ViewBox.Min.Y, rows[0].ViewBox.Max.Y }.Select(y => MathF.Round(y))
        );
    }

    [Fact]
    public void Dependent_elements_follow_or_invert_the_active_state()
    {
        Element leader = new(),
            with = _ui.Add(new Element()),
            instead = _ui.Add(new Element());
        leader.Object.Add(new DependentActivity(with));
        leader.Object.Add(new DependentActivity(instead) { Invert = true });
        _ui.Add(leader);
        Assert.Equal((true, false), (with.IsActive, instead.IsActive));
        leader.Object.Destroy();
        Assert.Equal((false, true), (with.IsActive, instead.IsActive));
    }

    [Fact]
    public void Elements_are_shown_only_if_their_requirements_hold()
    {
        using var player = new Player();
        Element always = new(),
            never = new();
        var view = new RequirementView((always, []), (never, [new RequirementDISABLED()]));
        player.Host.Canvas.Add(new Element { always, never });
        player.Host.Services.Inject(view);
        view.UpdateView();
        Assert.Equal((true, false), (always.IsActive, never.IsActive));
    }

    [Fact]
    public void A_pattern_applies_to_as_many_elements_as_it_has_places()
    {
        var pattern = _ui.Add(new PatternLayout { new Element(), new Element() });
        Element[] things = [new(), new(), new()];
        Assert.False(pattern.TryApply(things, accurately: false) || pattern.TryApply(things[..1], accurately: true));
        Assert.True(pattern.TryApply(things[..1], accurately: false));
        Assert.Equal([true, false, false], things.Select(thing => thing.IsActive));
    }
}
