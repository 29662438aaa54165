using Xunit;

namespace Engine.Tests;

public class ContainerTests
{
    [Fact]
    public void Services_that_need_each_other_meet_complete()
    {
        var container = new Container("Project");
        container.Bind<Left>().Eager();
        container.Bind<Right>();
        container.Start();

        Assert.Same(container.Get<Right>(), container.Get<Left>().Other);
        Assert.True(container.Get<Left>().SawOtherFilled);
    }

    sealed class Left
    {
        [Inject] public readonly Right Other = null!;
        public bool SawOtherFilled;
        [Inject] void Meet() => SawOtherFilled = Other.Other == this;
    }

    sealed class Right { [Inject] public readonly Left Other = null!; }
}
