using System.Numerics;
using Engine.Testing;
using Xunit;

namespace Engine.Tests;

public class SceneTests
{
    readonly Loop _loop = new(new FixedClock());
    readonly List<string> _steps = [];

    SceneObject Root => _loop.Scene.Root;

    [Fact]
    public void Component_hooks_run_in_life_cycle_order()
    {
        var (parent, child) = (new SceneObject("parent"), new SceneObject("child"));
        child.MoveTo(parent);
        child.Add(new Part("child", _steps));
        parent.Add(new Part("parent", _steps));
        Expect("child added", "parent added");

        parent.MoveTo(Root);
        Expect("parent enabled", "child enabled");
        _loop.Step();
        _loop.Step();
        Expect("parent start", "child start");

        parent.IsActiveSelf = false;
        _loop.Step();
        parent.IsActiveSelf = true;
        _loop.Step();
        Expect("parent disabled", "child disabled", "parent enabled", "child enabled");

        var gone = child.DestroyToken;
        parent.Destroy();
        parent.Destroy();
        Expect("parent disabled", "child disabled", "parent destroyed", "child destroyed");
        Assert.True(child.IsDestroyed && gone.IsCancellationRequested && child.DestroyToken.IsCancellationRequested);
        Assert.Throws<InvalidOperationException>(() => child.MoveTo(Root));
    }

    [Fact]
    public void Hooks_may_change_the_tree_and_may_fail()
    {
        using var errors = new LoggedErrors();
        var parent = new SceneObject("parent");
        parent.AddChild().Add(new Part("mover", _steps) { OnEnabled = part => part.Object.MoveTo(Root) });
        parent
            .AddChild()
            .Add(new Part("thrower", _steps) { OnEnabled = _ => throw new InvalidOperationException("no") });
        parent.AddChild().Add(new Part("hider", _steps) { OnEnabled = part => part.Object.IsActiveSelf = false });
        parent.AddChild().Add(new Part("last", _steps) { OnDisabled = _ => parent.Destroy() });
        _steps.Clear();

        parent.MoveTo(Root);
        Expect("mover enabled", "thrower enabled", "hider enabled", "hider disabled", "last enabled");
        Assert.Equal(["Part.Enabled: no"], errors.Texts);

        parent.Destroy();
        Expect("thrower disabled", "last disabled", "thrower destroyed", "hider destroyed", "last destroyed");
    }

    [Fact]
    public void A_child_that_is_hidden_while_its_parent_is_switched_off_misses_no_hook()
    {
        var parent = Root.AddChild();
        var child = parent.AddChild();
        child.Add(new Part("child", _steps));
        parent.Add(new Part("parent", _steps) { OnDisabled = _ => child.IsActiveSelf = false });
        _steps.Clear();

        parent.IsActiveSelf = false;
        Expect("parent disabled", "child disabled");

        parent.IsActiveSelf = true;
        child.IsActiveSelf = true;
        Expect("parent enabled", "child enabled");
    }

    [Fact]
    public void A_scene_change_spares_survivors()
    {
        var survivor = Root.AddChild();
        survivor.SurvivesSceneChange = true;
        var other = Root.AddChild();
        _loop.Scene.Clear();
        Assert.Equal((false, true), (survivor.IsDestroyed, other.IsDestroyed));
        Assert.Equal([survivor], Root.Children);
    }

    [Fact]
    public void Children_keep_their_order_and_their_place_in_the_world()
    {
        var (a, b, c) = (Root.AddChild("a"), Root.AddChild("b"), Root.AddChild("c"));
        c.SiblingIndex = 0;
        Assert.Equal([c, a, b], Root.Children);

        a.Position = new(10, 0, 0);
        a.Angle = 90;
        a.Scale = new(2);
        b.Position = new(10, 4, 0);
        b.MoveTo(a, keepPlace: true);
        Assert.Equal(2, b.Position.X, 4);
        Assert.Equal(0, b.Position.Y, 4);
        Assert.Equal(-90, b.Angle, 3);
        Assert.True((b.WorldPosition() - new Vector3(10, 4, 0)).Length() < 0.001f);
        Assert.Throws<InvalidOperationException>(() => a.MoveTo(b));
    }

    [Fact]
    public void Components_are_found_in_descendants_and_ancestors()
    {
        var hidden = Root.AddChild("hidden");
        hidden.IsActiveSelf = false;
        var inner = hidden.AddChild("inner").Add(new Part("inner", _steps));
        var shown = Root.AddChild("shown").Add(new Part("shown", _steps));

        Assert.Same(shown, Root.Find<Part>());
        Assert.Same(inner, Root.Find<Part>(inactive: true));
        Assert.Same(inner, inner.Object.AddChild().FindInParents<Part>());
    }

    void Expect(params string[] steps)
    {
        Assert.Equal(steps, _steps);
        _steps.Clear();
    }

    sealed class Part(string name, List<string> steps) : Component
    {
        public Action<Part>? OnEnabled,
            OnDisabled;

        protected override void Added() => steps.Add($"{name} added");

        protected override void Start() => steps.Add($"{name} start");

        protected override void Destroyed() => steps.Add($"{name} destroyed");

        protected override void Enabled()
        {
            steps.Add($"{name} enabled");
            OnEnabled?.Invoke(this);
        }

        protected override void Disabled()
        {
            steps.Add($"{name} disabled");
            OnDisabled?.Invoke(this);
        }
    }
}
