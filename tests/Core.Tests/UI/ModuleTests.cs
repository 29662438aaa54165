using Engine.Graphics;
using Engine.Testing;
using Xunit;

namespace Core.Tests.UI;

public sealed class ModuleTests : IDisposable
{
    readonly UIFixture _ui = new();
    readonly HostWindow _window;

    public ModuleTests()
    {
        _ui.Open(new HostModel());
        _window = Host.Find<HostWindow>();
    }

    HeadlessHost Host => _ui.Host;
    string Seen =>
        string.Join(
            ' ',
            _window
                .Object.Find<UIModuleRoot>()!
                .Injections.Select(module => $"{module.InstanceID}:{((Part)module).Text}")
        );

    public void Dispose() => _ui.Dispose();

    [Fact]
    public void Modules_are_ordered_and_a_repeated_id_reinitializes_in_place()
    {
        foreach (var (id, order) in new[] { ("a", 10), ("b", 20), ("c", 15), ("d", 20) })
            Inject(id, order, "1");
        Assert.Equal("a:1 c:1 b:1 d:1", Seen);
        Inject("d", 5, "2");
        Assert.Equal("a:1 c:1 b:1 d:2", Seen);
        Assert.Null(Inject("e", 0, "1", root: "nowhere"));

        _window.Modules.Reject(new PartInjection("c", 15, ""));
        Assert.Equal("a:1 b:1 d:2", Seen);
        Host.Step();
        Assert.True(
            Host.FindAll<Part>()
                .Zip(Host.FindAll<Part>().Skip(1))
                .All(pair => pair.First.Corner.Y > pair.Second.Corner.Y)
        );
    }

    [Theory]
    [InlineData("rejected")]
    [InlineData("host closed")]
    [InlineData("replaced")]
    public void A_pending_module_is_dropped_when_its_request_ends(string reason)
    {
        var request = new PartInjection("slow", 0, "1") { Seconds = 1 };
        var pending = _window.Modules.Inject(request);
        Assert.Null(Result(_window.Modules.Inject(new PartInjection("slow", 0, "1") { Seconds = 1 })));
        Host.Step(5);

        if (reason == "rejected")
            _window.Modules.Reject(request);
        else if (reason == "replaced")
            Inject("slow", 1, "2");
        else
            Host.Until(_window.Hide());

        Assert.Null(Result(pending));
        Host.Step(90);
        Assert.Equal(reason == "replaced" ? "slow:2" : "", Seen);
        Assert.Equal(0, Host.Loop.WaitCount);
    }

    [Fact]
    public void A_module_injected_into_a_closed_host_is_gone_when_it_reopens()
    {
        Host.Until(_window.Hide());
        Inject("late", 0, "1");
        _ui.Open(new HostModel());
        Assert.Same(_window, Host.Find<HostWindow>());
        Assert.Equal("", Seen);
    }

    [Fact]
    public void A_feature_can_await_the_show_and_hide_of_its_module()
    {
        var request = new GuestInjection();
        var guest = (Guest)Result(_window.Modules.Inject(request))!;
        var showing = guest.Show();
        Host.Step(5);
        guest.Hide().Forget();
        Assert.True(showing.IsCompleted && request.ShowSource is { IsDone: true, Succeeded: false });
        Host.Until(() => request.HideSource.Succeeded);

        var other = new GuestInjection();
        guest = (Guest)Result(_window.Modules.Inject(other))!;
        guest.Show().Forget();
        Host.Until(() => other.ShowSource.Succeeded);
        _window.Modules.Reject(other);
        Assert.True(other.HideSource is { IsDone: true, Succeeded: false });
    }

    [Fact]
    public void A_show_that_throws_at_once_fails_the_wait_for_it()
    {
        var request = new GuestInjection();
        var guest = (Guest)Result(_window.Modules.Inject(request))!;
        guest.IsBroken = true;
        Host.Expect("No picture");

        Assert.True(guest.Show().IsCompletedSuccessfully);
        Assert.True(request.ShowSource is { IsDone: true, Succeeded: false });
    }

    [Fact]
    public void A_module_can_be_shown_in_the_overlay()
    {
        var request = new PartInjection("wish", 0, "1", Overlay.Root);
        Host.Get<EventDispatcher>().Dispatch(new OverlayEvent(OverlayEvent.INJECT, request));
        Assert.Same(_ui.Pool.Object.Find<Overlay>(), Host.Find<Part>().Object.FindInParents<Overlay>());
        Host.Get<EventDispatcher>().Dispatch(new OverlayEvent(OverlayEvent.REJECT, request));
        Assert.Empty(Host.FindAll<Part>());
    }

    [Fact]
    public void Injection_settings_return_the_first_valid_entry_of_a_context()
    {
        var settings = Json.Deserialize<InjectionSettings>(
            """{"Injections":[{"Context":"win","Priority":1,"View":""},{"Context":"win","Priority":2,"View":"Part"}]}"""
        )!;
        Assert.True(settings.TryGet("win", out var data));
        Assert.Equal((2, "Part"), (data.Priority, data.View.AssetGUID));
        Assert.False(settings.TryGet("lose", out _));
        Assert.False(settings.TryGet("", out _));
    }

    [Fact]
    public void A_slot_inside_a_module_does_not_belong_to_the_host()
    {
        Result(_window.Modules.Inject(new UIModuleInjection(nameof(Box), "parts", "box")));
        Assert.Null(Inject("a", 0, "1", root: "inner"));
    }

    UIModule? Inject(string id, int order, string text, string root = "parts") =>
        Result(_window.Modules.Inject(new PartInjection(id, order, text, root)));

    static UIModule? Result(Task<UIModule?> injection)
    {
        Assert.True(injection.IsCompleted);
        return injection.Result;
    }

    sealed class PartInjection(string id, int order, string text, string root = "parts")
        : UIModuleInjection(nameof(Part), root, id, order)
    {
        public string Text => text;
        public float Seconds { get; init; }
    }

    sealed class Part : UIModule<PartInjection>
    {
        [Inject]
        readonly Loop _loop = null!;

        public string Text { get; private set; } = "";

        protected override Element Build() => new Label("part");

        protected override async Task OnInitialize(CancellationToken ct)
        {
            if (Injection.Seconds > 0)
                await _loop.Delay(Injection.Seconds, ct);
            Text = Injection.Text;
        }
    }

    sealed class Box : UIModule
    {
        protected override Element Build() => new UIModuleRoot("inner");
    }

    sealed class GuestInjection() : UIModuleInjectionExtended(nameof(Guest), "parts", "guest");

    sealed class Guest : UIInjectionView<GuestInjection>
    {
        [Inject]
        readonly Loop _loop = null!;

        public bool IsBroken { get; set; }

        protected override Element Build() => new();

        protected override Task ShowProcess(bool immediate, CancellationToken ct) =>
            IsBroken ? throw new InvalidOperationException("No picture") : _loop.Delay(0.2f, ct);

        protected override Task HideProcess(bool immediate, CancellationToken ct) => _loop.Delay(0.2f, ct);
    }

    sealed class HostModel : WindowModel;

    sealed class HostWindow : Window<HostModel>
    {
        public new UIModuleInjector Modules => base.Modules;

        protected override WindowFrame Build() => new("host") { new UIModuleRoot("parts") };
    }
}
