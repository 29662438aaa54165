/*
 * Checks the two integrity schemes, a link payload with a built-in check and a JSON object that
 * carries a hash of its own content.
 */
using Newtonsoft.Json;
using Xunit;

namespace Core.Tests.Data;

public class HashTests
{
    [Theory]
    [InlineData("a link's payload")]
    [InlineData("Grüße, 世界 🎈!")]
    public void A_link_payload_decodes_only_if_unmodified(string plain)
    {
        var link = SaltedBase64.Encode(plain);
        Assert.Equal(plain, SaltedBase64.Decode(link));

        // Swaps one character that belongs to the check and not to the payload, which is why the
        // text still decodes although TryParse returns false.
        var damaged = link.Remove(4, 1).Insert(4, link[4] == '0' ? "1" : "0");
        Assert.False(SaltedBase64.TryParse(damaged, out var decoded));
        Assert.Equal(plain, decoded);
        Assert.Null(SaltedBase64.Decode("short"));
        Assert.Null(SaltedBase64.Decode("no Base64 at all!"));
    }

    [Fact]
    public void The_hash_changes_with_the_content()
    {
        var one = Json.Deserialize<Offer>("""{"Price":5,"Hash":"x"}""")!;
        // The hash is taken over the document with an empty Hash, so the "x" that was read has no
        // influence.
        Assert.Equal(Hash.Compute("""{"Price":5,"Hash":""}"""), one.Hash);
        Assert.Equal(one.Hash, Json.Deserialize<Offer>(Json.Serialize(one))!.Hash);
        Assert.NotEqual(one.Hash, Json.Deserialize<Offer>("""{"Price":6}""")!.Hash);
        // Serializing fills in the hash of a new object, and an equal price gives an equal hash.
        Assert.Contains(one.Hash, Json.Serialize(new Offer { Price = 5 }));
    }

    sealed class Offer : HashObject
    {
        [JsonProperty("Price")]
        public int Price;
    }
}
