using Engine.Graphics;
using Engine.Testing;
using Newtonsoft.Json;
using Xunit;

namespace Core.Tests.Assets;

public class AssetReferenceTests
{
    [Fact]
    public void References_are_equal_by_class_and_guid()
    {
        AssetReference<StoreConfig> one = new("1"),
            derived = new StoreReference("1");

        Assert.True(one == derived && one.Equals(derived) && derived.GetHashCode() == one.GetHashCode());
        Assert.False(one.Equals(new AssetReference<ServerConfig>("1")));
        Assert.True(new AssetReference(null) == null);
    }

    [Fact]
    public void A_reference_resolves_only_assets_of_its_type()
    {
        using var host = new HeadlessHost(CommonInstaller.Install);
        host.Get<AssetRegistry>().Add(new("1", "Store", typeof(StoreConfig), () => new StoreConfig("here")));

        var store = new StoreReference("1");
        Assert.True(store.IsReferenceExist());
        Assert.Equal(("Store", "here"), (store.AssetName, store.Load().Store));
        Assert.False(new AssetReference<ServerConfig>("1").IsReferenceExist());
        Assert.False(new StoreReference("2").IsReferenceExist());
        Assert.False(new StoreReference(" ").IsReferenceValid());
    }

    [Fact]
    public void A_sprite_of_an_atlas_is_stored_as_guid_and_name()
    {
        using var host = new HeadlessHost();
        var coin = new AssetReferenceAtlasedSprite("1", "coin");

        Assert.Equal("\"1:coin\"", Json.Serialize(coin));
        Assert.Equal(coin, Json.Deserialize<AssetReferenceAtlasedSprite>("\"1:coin\""));
        Assert.NotEqual(coin, new("1", "gem"));
        host.Expect("Error during parsing AssetReferenceAtlasedSprite");
        Assert.False(Json.Deserialize<AssetReferenceAtlasedSprite>("\"1:2:3\"").IsReferenceValid());
    }

    [Fact]
    public void A_list_of_references_is_stored_as_guids_and_null_is_read_as_empty()
    {
        const string Text = """{"Assets":["1","2"]}""";

        var read = Json.Deserialize<Bundle>(Text)!;

        Assert.Equal([new("1"), new("2")], read.Assets);
        Assert.Equal(Text, Json.Serialize(read));
        Assert.Empty(Json.Deserialize<Bundle>("""{"Assets":null}""")!.Assets);
    }

    [Fact]
    public void A_picture_shows_the_sprite_it_is_given_by_reference()
    {
        using var host = new HeadlessHost(CommonInstaller.Install);
        var hammer = new Sprite(new Recipe("hammer", new(10, 10), 0, 0, (_, _) => { }));
        host.Get<AssetRegistry>().Add(new("1", "Hammer", typeof(Sprite), () => hammer));
        var picture = new Picture();

        picture.LoadAsset(new AssetReference<Sprite>("1"));
        Assert.Same(hammer, picture.Sprite);

        Assert.Throws<InvalidDataException>(() => picture.LoadAsset(new AssetReference("2")));
    }

    sealed class StoreReference(string guid) : AssetReference<StoreConfig>(guid);

    sealed class Bundle
    {
        [JsonProperty("Assets", NullValueHandling = NullValueHandling.Include)]
        [JsonConverter(typeof(JsonConverterAssetReferenceList))]
        public List<AssetReference> Assets { get; set; } = null!;
    }
}
