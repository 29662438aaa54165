/*
 * Checks how objects receive services from the current container and how a component on a scene
 * object binds others. Each test works on a fresh host with only the common services.
 */
using Engine.Testing;
using Xunit;

namespace Core.Tests.Injection;

public sealed class InjectionTests : IDisposable
{
    readonly HeadlessHost _host = new(CommonInstaller.Install);

    public void Dispose() => _host.Dispose();

    [Fact]
    public void Objects_are_injected_by_the_newest_living_container()
    {
        var scene = _host.Services.CreateSub("Scene");
        scene.Bind("from the scene");
        InjectionContext.Setup(scene);
        var taker = new Taker();
        InjectionContext.Inject(taker);
        Assert.Equal("from the scene", taker.Text);

        scene.Dispose();
        Assert.False(InjectionContext.IsValid);
        // With no valid container left, the call only has to return without throwing.
        InjectionContext.Inject(taker);
    }

    [Fact]
    public void A_template_binds_its_own_components()
    {
        var part = new SceneObject("Part").Add<Part>();
        var gone = new SceneObject().Add<Part>();
        // Destroying the object stands for a component reference that has gone missing, which must
        // be skipped with a warning while the other one is still bound.
        gone.Object.Destroy();
        var binding = part.Object.Add(new InjectionBinding(BindType.AllInterfaces, gone, part) { Identifier = " a " });

        InjectionExtensions.Bind(_host.Services, binding);

        Assert.Same(part, _host.Services.Get<IPart>(" a "));
        // Binding registers the component as it is, without running its [Inject] method, and only
        // under its interfaces, so a lookup by class finds nothing.
        Assert.Equal(0, part.Injections);
        Assert.Null(_host.Services.TryGet<Part>(" a "));
        Assert.Single(_host.Lines, l => l == "Warning Found null component in InjectionBinding on object 'Part'");
    }

    sealed class Taker
    {
        [Inject]
        public readonly string Text = "";
    }

    interface IPart;

    sealed class Part : Component, IPart
    {
        public int Injections { get; private set; }

        [Inject]
        void Count() => Injections++;
    }
}
