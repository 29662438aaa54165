using Engine.Testing;
using Xunit;

namespace Core.Tests.Assets;

public sealed class AssetPoolTests : IDisposable
{
    readonly HeadlessHost _host = new(CommonInstaller.Install);
    readonly Asset.Pool _pool = new(key => new SceneObject((string)key));

    SceneObject Root => _host.Loop.Scene.Root;

    public void Dispose() => _host.Dispose();

    [Fact]
    public void Despawned_objects_are_reused()
    {
        var (first, second) = (Spawn(), Spawn());
        Assert.Equal(("Door (1)", "Door (2)"), (first.Name, second.Name));

        Asset.Pool.Despawn(first);
        Asset.Pool.Despawn(first);
        Assert.False(first.IsActive);

        var shelf = Root.AddChild();
        shelf.AddChild();
        var again = _pool.Spawn(new AssetReference("Door"), shelf, new(1, 2, 0))!;
        Assert.Same(first, again);
        Assert.Equal((true, shelf, 1, 1f), (again.IsActive, again.Parent, again.SiblingIndex, again.Position.X));
        Assert.Equal("Door (3)", Spawn().Name);
    }

    [Fact]
    public void Destroyed_objects_are_skipped()
    {
        var (first, second) = (Spawn(), Spawn());
        Asset.Pool.Despawn(first);
        Asset.Pool.Despawn(second);
        second.Destroy();
        Assert.Same(first, Spawn());
    }

    [Fact]
    public void Destroying_the_pool_destroys_its_objects_except_survivors()
    {
        var (idle, shown, kept) = (Spawn(), Spawn(), Spawn());
        Asset.Pool.Despawn(idle);
        kept.SurvivesSceneChange = true;

        _pool.Destroy();
        Assert.Equal((true, true, false), (idle.IsDestroyed, shown.IsDestroyed, kept.IsDestroyed));
        Assert.Null(_pool.Spawn("Door", Root));
    }

    SceneObject Spawn() => _pool.Spawn("Door", Root)!;
}
