using Game.Core;
using Xunit;

namespace Game.Tests.Core;

public class CoreStateTests
{
    [Fact]
    public void A_bound_loader_holds_its_resources_while_the_level_state_lasts()
    {
        var loader = new Loader();
        using var player = new Player(project => project.Bind(loader));
        Assert.NotNull(loader.Context);

        player.SkipTo(3);
        player.GoHome();
        Assert.Null(loader.Context);
    }

    sealed class Loader : ICoreStateResourceLoader
    {
        public CoreStateContext? Context { get; private set; }

        public Task LoadResources(CoreStateContext context)
        {
            Context = context;
            return Task.CompletedTask;
        }

        public void UnloadResources() => Context = null;
    }
}
