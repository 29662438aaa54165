/*
 * Gathers the items that the installed configurations name and checks that GameItems declares
 * them, so a mistyped reference fails here.
 */
using Engine.Testing;
using Game.Items;
using Xunit;

namespace Game.Tests.Items;

public class ItemTests
{
    [Fact]
    public void Every_item_of_a_configuration_exists()
    {
        using var host = new HeadlessHost(GameInstaller.Install);
        var named = host
            .Services.All<AbstractItemConfig>()
            .SelectMany(
                IEnumerable<ItemReference> (config) =>
                    [
                        .. config.Items,
                        .. config.InitialItems.Select(pack => pack.Reference),
                        .. config.Rechargeables.Select(rule => rule.Item),
                    ]
            );
        // Assert.Subset takes the superset first: declared items may go unused, but no
        // configuration may name an undeclared one.
        Assert.Subset(GameItems.All.Select(item => item.Reference).ToHashSet(), named.ToHashSet());
        Assert.Contains(host.Get<ItemConfig>().Hard, host.Get<ItemConfig>().Items);
    }
}
