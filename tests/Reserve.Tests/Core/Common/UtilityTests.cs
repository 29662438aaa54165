using Engine.Testing;

namespace Core.Tests.Common;

public sealed class UtilityTests
{
    [Fact]
    public void Scopes_rent_distinct_empty_collections()
    {
        List<int> first,
            second;
        using (ListScope<int>.Create(out first))
        using (ListScope<int>.Create(out second))
        {
            Assert.NotSame(first, second);
            first.AddRange([1, 2, 3]);
        }
        using var scope = ListScope<int>.Create(out var again);
        Assert.Same(first, again);
        Assert.Empty(again);
    }

    [Fact]
    public void A_tree_flattens_to_paths_and_moves_only_to_free_places()
    {
        var tree = new TreeRoot<string, int>();
        tree.Add(["a"], 1);
        tree.Add(["a", "b"], 2);
        tree.Add(["c", "b"], 0);
        Assert.Equal(["a=1", "a/b=2"], tree.Flatten().Select(e => $"{string.Join('/', e.Path)}={e.Value}"));

        var taken = tree.Get("a")!.Get("b")!;
        Assert.Throws<ArgumentException>(() => tree.Get("c")!.Add(taken));
        Assert.Same(tree.Get("a"), taken.Parent);
        tree.Root.Add(taken);
        Assert.Equal(0, tree.Get("a")!.Count);
    }

    [Theory]
    [InlineData(4, 0, 0.25f, -90)]
    [InlineData(1, 3, 0.25f, -67.5f)]
    public void The_middle_rotation_follows_the_path(float x, float y, float weight, float angle)
    {
        var turn = new SceneObject
        {
            Rotation = AnimationsHelper.GetMiddleRotation(new(0, 0, 5), new(1, 0, 0), new(x, y, 9), out var share),
        };
        Assert.Equal(
            (weight, angle),
            (share, turn.Angle),
            EqualityComparer<(float, float)>.Create(
                (a, b) => Math.Abs(a.Item1 - b.Item1) + Math.Abs(a.Item2 - b.Item2) < 0.001f
            )
        );
    }

    [Fact]
    public void Rotated_bounds_enclose_the_box_around_its_center()
    {
        var bounds = new Bounds(new(-150, -50, 0), new(-100, 0, 0));
        var turned = bounds.RotateAroundAxis(45, Vector3.UnitZ);
        Assert.Equal(50 * MathF.Sqrt(2), turned.Size.X, 0.01f);
        Assert.Equal(50 * MathF.Sqrt(2), turned.Size.Y, 0.01f);
        Assert.Equal(0, Vector3.Distance(bounds.Center, turned.Center), 0.01f);
    }

    [Fact]
    public void Equal_modifiers_count_once()
    {
        Assert.Equal(45, ValueModifierUtil.ApplyModifiers(10, [new Modifier(2, 1.5f), new Modifier(3, 2)]));
        Assert.Equal(18, ValueModifierUtil.ApplyDistinctModifiers(10, [new Modifier(8, 1.5f), new Modifier(2, 1.5f)]));
    }

    [Fact]
    public void Callbacks_from_other_threads_run_on_the_main_thread()
    {
        using var host = new HeadlessHost(CommonInstaller.Install);
        SynchronizationContext? seen = null;
        Action note = () => seen = SynchronizationContext.Current;

        var other = new Thread(() => note.RunOnMainThread());
        other.Start();
        other.Join();
        Assert.Null(seen);
        host.Step();

        Assert.Same(host.Loop.Context, seen);
    }

    /// <summary>Equal if the multipliers are equal; sorts by the added value.</summary>
    sealed record Modifier(float AddValue, float Multiplier) : IComplexValueModifier
    {
        public int CompareTo(IComplexValueModifier? other) => AddValue.CompareTo(other!.AddValue);

        public bool Equals(IComplexValueModifier? other) => other!.Multiplier == Multiplier;

        public override int GetHashCode() => Multiplier.GetHashCode();
    }
}
