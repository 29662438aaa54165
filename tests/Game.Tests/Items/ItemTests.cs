using Engine.Testing;
using Game.Items;
using Newtonsoft.Json.Linq;
using Xunit;

namespace Game.Tests.Items;

public class ItemTests
{
    const string Packs = "$..[?(@.Amount || @.__type =~ /Pack$/)].Reference";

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
        Assert.Subset(GameItems.All.Select(item => item.Reference).ToHashSet(), named.ToHashSet());
        Assert.Contains(host.Get<ItemConfig>().Hard, host.Get<ItemConfig>().Items);
    }

    /// <summary>One that does not exist would be an empty picture in a prize, and nothing once it is won.</summary>
    [Fact]
    public void Every_item_of_a_reward_or_price_exists()
    {
        using var host = new HeadlessHost(GameInstaller.Install);
        var items = host.Get<AssetRegistry>().Entries.Where(entry => entry.Type == typeof(Item));
        var guids = items.Select(item => item.Guid).ToHashSet();
        var named =
            from folder in new[] { "campaigns", "configs", "offers" }
            from file in Directory.EnumerateFiles(Content.Find().PathOf(folder), "*.json", SearchOption.AllDirectories)
            from item in Json.Deserialize<JToken>(File.ReadAllText(file))!.SelectTokens(Packs)
            select (File: Path.GetFileName(file), Guid: $"{item}");
        Assert.NotEmpty(named);
        Assert.All(named, item => Assert.Contains(item.Guid, guids));
    }
}
