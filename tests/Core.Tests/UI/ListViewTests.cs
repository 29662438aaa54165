using Engine.Testing;
using Xunit;

namespace Core.Tests.UI;

public sealed class ListViewTests : IDisposable
{
    readonly HeadlessHost _host = new(project =>
    {
        CommonInstaller.Install(project);
        project.Bind<UITemplates>().Eager();
    });
    readonly ListView _list = new(nameof(Apple), new Column { new Element() });

    public ListViewTests()
    {
        _host.Canvas.Add(_list);
        _host.Services.InjectTree(_list.Object);
    }

    string Shown =>
        string.Join(
            " ",
            _list.ActiveInstances<Fruit>().Select(fruit => $"{fruit.GetType().Name}{fruit.Number}:{fruit.Model}")
        );

    public void Dispose() => _host.Dispose();

    [Fact]
    public void Views_are_reused_and_follow_the_order_of_the_list()
    {
        Spawn("pear 1", "apple 2");
        Assert.Equal("Pear1:pear 1 Apple1:apple 2", Shown);
        Spawn("apple 3", "pear 4", "none", "apple 5");
        Assert.Equal("Apple1:apple 3 Pear1:pear 4 Apple2:apple 5", Shown);
        Assert.Equal(
            _list.ActiveInstances<Fruit>().Select(fruit => fruit.Object),
            _list.First().Object.Children.Skip(1)
        );
        Spawn("pear 6");
        Assert.Equal("Pear1:pear 6", Shown);
    }

    [Fact]
    public void The_newest_call_wins()
    {
        var (slow, fast) = (new TaskCompletionSource(), new TaskCompletionSource());
        Fruit.Loading = slow.Task;
        var first = _list.Spawn(["apple 1", "apple 2"]);
        Fruit.Loading = fast.Task;
        var second = _list.Spawn(["apple 3"]);
        _host.Step();
        Assert.Equal((true, false), (first.IsCompletedSuccessfully, second.IsCompleted));
        fast.SetResult();
        _host.Until(second);
        Assert.Equal("Apple1:apple 3", Shown);
    }

    [Fact]
    public void A_view_token_lasts_until_the_view_is_rebound_dropped_or_destroyed()
    {
        Spawn("apple 1", "apple 2");
        var tokens = _list.ActiveInstances<Fruit>().Select(fruit => fruit.Token).ToList();
        Assert.DoesNotContain(tokens, token => token.IsCancellationRequested);

        Spawn("apple 3");
        Assert.All(tokens, token => Assert.True(token.IsCancellationRequested));

        var last = _list.GetLastActiveInstance<Fruit>()!.Token;
        Assert.False(last.IsCancellationRequested);
        _list.Object.Destroy();
        Assert.True(last.IsCancellationRequested);
    }

    void Spawn(params string[] models)
    {
        Fruit.Loading = Task.CompletedTask;
        _host.Until(_list.Spawn(models, model => model.StartsWith("pear") ? nameof(Pear)
                : model == "none" ? null
                : nameof(Apple)));
    }

    abstract class Fruit : ListViewComponent<string>
    {
        public static Task Loading { get; set; } = Task.CompletedTask;

        /// <summary>The creation order among views of the same class, from 1.</summary>
        public int Number { get; private set; }

        public CancellationToken Token { get; private set; }

        protected override Element Build()
        {
            Number = Object
                .FindInParents<ListView>()!
                .First()
                .Object.Children.Count(o => o.Get<Fruit>()?.GetType() == GetType());
            return new Element();
        }

        protected override Task OnInitializeAsync(CancellationToken ct)
        {
            Token = ct;
            return Loading;
        }
    }

    sealed class Apple : Fruit;

    sealed class Pear : Fruit;
}
