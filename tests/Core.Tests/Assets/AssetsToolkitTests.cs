using Xunit;

namespace Core.Tests.Assets;

public class AssetsToolkitTests
{
    readonly AssetRegistry _registry = new();
    readonly AssetsToolkit _assets;

    public AssetsToolkitTests() => _assets = new(_registry);

    [Theory]
    [InlineData("$A$x\\y", "https://b/x/y")]
    [InlineData("$A$own", "mirror/own")]
    [InlineData("C:\\local", "C:\\local")]
    public void Bundle_addresses_use_their_override_or_else_all_tokens_in_order(string address, string expected)
    {
        _assets.Remap("$A$", "old");
        _assets.Remap("$B$", "https://b/");
        _assets.Remap("$A$", "$B$");
        _assets.Remap("$A$own", "$A$", "mirror/");

        Assert.Equal(expected, _assets.Transform(Bundle(address)));
        Assert.Equal(address, _assets.Transform(Bundle(address) with { Bundle = null }));
    }

    [Fact]
    public void Locations_come_from_the_first_catalog_and_remote_dependencies_from_all()
    {
        var first = Catalog("one", "https://a", "local");
        _assets.Register(first);
        _assets.Register(Catalog("two", "https://b"));

        Assert.Equal("one", Assert.Single(_assets.Locate<string>("label")!).PrimaryKey);
        Assert.Equal(["https://a", "https://b"], _assets.LocateDependencies(["label"]).Select(l => l.InternalId));
        Assert.Throws<InvalidDataException>(() => _assets.Register(Catalog("one")));
        Assert.Equal("one", _registry.Load<string>("one"));

        _assets.Unregister(first);
        Assert.Null(_registry.Find("one"));
    }

    [Fact]
    public void Atlas_requests_wait_for_the_first_provider_that_has_the_whole_name()
    {
        var atlases = new SpriteAtlasProvider();
        var answered = new List<int>();
        atlases.Request("Petals", _ => answered.Add(1));
        atlases.Request("Petals", _ => answered.Add(2));

        atlases.Register(new AtlasProvider("a", ["x/RosePetals.spriteatlas", "x/Petals.png"], _assets));
        Assert.Empty(answered);
        atlases.Register(new AtlasProvider("b", ["x/Petals.spriteatlas"], _assets));
        atlases.Register(new AtlasProvider("c", ["y/Petals.spriteatlas"], _assets));
        Assert.Equal([1, 2], answered);
    }

    static ResourceLocation Bundle(string address) =>
        new(address, address, typeof(AssetBundle)) { Bundle = new(address, "") };

    static ResourceLocator Catalog(string guid, params string[] bundles)
    {
        var locator = new ResourceLocator(guid);
        locator.Add(
            new(guid, guid, typeof(string)) { Dependencies = [.. bundles.Select(Bundle)], Load = () => guid },
            "label"
        );
        return locator;
    }
}
