/*
 * Pins down the JSON format that the game reads and writes, mostly by comparing whole documents as
 * text. Most tests send a small document through Json and either compare the objects or serialize
 * them again. The nested classes at the end are the models: their attributes choose the converter
 * under test, and their default values show whether reading replaces, keeps or empties a member.
 * LoggedErrors is opened before the call under test where the log matters as well as the result.
 */
using System.Numerics;
using Engine.Testing;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Xunit;

namespace Core.Tests.Data;

public class JsonTests
{
    [Fact]
    public void Polymorphic_values_keep_their_class()
    {
        var text = Json.Serialize(
            new Zoo
            {
                Animals = [new Dog { Name = "Rex" }, new Cat()],
                Star = new Dog(),
                ByName = { ["a"] = new Cat { Lives = 7 } },
            }
        );
        // The type marker comes first in each object. Dog goes by its class name, Cat by the name
        // given in its attribute.
        Assert.StartsWith(
            """{"Animals":[{"__type":"Dog","Name":"Rex"},{"__type":"Kitty","Lives":9}],"Star":{"__type":"Dog"}""",
            text
        );

        var zoo = Json.Deserialize<Zoo>(text)!;
        Assert.Equal("Rex", Assert.IsType<Dog>(zoo.Animals[0]).Name);
        Assert.IsType<Dog>(zoo.Star);
        Assert.Equal(7, Assert.IsType<Cat>(zoo.ByName["a"]).Lives);
    }

    [Fact]
    public void Values_of_unknown_classes_are_left_out_and_anything_but_an_object_fails()
    {
        using var errors = new LoggedErrors();
        // The marker may come after other members, as in the first animal. Of the four animals the
        // one without a marker and the unknown "Dodo" are dropped without a logged error, which
        // leaves a dog and a cat.
        var zoo = Json.Deserialize<Zoo>(
            """{"Animals":[{"Name":"x","__type":"Dog"},{},{"__type":"Dodo"},{"__type":"Kitty"}],"ByName":{"a":{"__type":"Dodo"}}}"""
        )!;
        Assert.Equal([typeof(Dog), typeof(Cat)], zoo.Animals.Select(a => a.GetType()));
        Assert.Empty(zoo.ByName);
        Assert.Empty(errors.Texts);

        Assert.ThrowsAny<JsonException>(() => Json.Deserialize<Zoo>("""{"Animals":[{"__type":"Dog"},3]}"""));
        // Outside a collection there is no entry to leave out, so an object without a marker is an
        // error.
        Assert.ThrowsAny<JsonException>(() => Json.Deserialize<Zoo>("""{"Star":{}}"""));
    }

    [Fact]
    public void Null_empties_a_collection_and_keeps_a_default_value()
    {
        var zoo = Json.Deserialize<Zoo>("""{"Animals":null,"ByName":null,"Title":null}""")!;
        // The field starts as null, so the empty list comes from reading the document and not from
        // an initializer.
        Assert.Empty(zoo.Animals);
        Assert.Empty(zoo.ByName);
        Assert.Equal("Zoo", zoo.Title);
        // A null list is left out on writing, not written as null.
        Assert.DoesNotContain("Animals", Json.Serialize(new Zoo { Animals = null! }));
    }

    /// <summary>
    /// Json.NET by default adds to a list that already exists, which would give 9, 17, 5.
    /// </summary>
    [Fact]
    public void A_list_with_default_values_takes_the_documents_instead() =>
        Assert.Equal([5], Json.Deserialize<Zoo>("""{"Hours":[5]}""")!.Hours);

    [Fact]
    public void Documents_do_not_name_collection_types()
    {
        const string text = """{"Some":[1,2],"Each":{"a":[3]}}""";
        Assert.Equal(
            text,
            Json.Serialize(
                new Shelf
                {
                    Some = [1, 2],
                    Each = new Dictionary<string, IReadOnlyList<int>> { ["a"] = [3] },
                }
            )
        );
        Assert.Equal(text, Json.Serialize(Json.Deserialize<Shelf>(text)));
        // Documents that still name their collection types remain readable, and lose those names
        // when they are written again.
        Assert.Equal(
            text,
            Json.Serialize(
                Json.Deserialize<Shelf>("""{"Some":{"$type":"Old.List, Old","$values":[1,2]},"Each":{"a":[3]}}""")
            )
        );
    }

    [Fact]
    public void Texts_that_look_like_dates_stay_texts()
    {
        const string text = """{"Title":"2026-06-01T09:00:00Z"}""";
        // Json.NET by default turns such a text into a date, which would not come back in the same
        // form. The typed, parsed and untyped ways of reading are checked separately because each
        // has to prevent this.
        Assert.Equal("2026-06-01T09:00:00Z", Json.Deserialize<Zoo>(text)!.Title);
        Assert.Equal(JTokenType.String, Json.Parse(text)["Title"]!.Type);
        Assert.Equal(JTokenType.String, ((JObject)Json.Deserialize(text)!)["Title"]!.Type);
    }

    [Fact]
    public void Type_names_resolve_only_marked_classes_in_any_namespace()
    {
        var text = Json.Serialize(new Cage { Inside = new Parrot() });
        // The member is declared as an interface, so the document has to say which class it holds.
        Assert.Equal("""{"Inside":{"$type":"Core.Tests.Data.JsonTests+Parrot, Core.Tests.Data"}}""", text);
        // The class is found by its simple name alone, so moving it to another namespace or
        // assembly does not break stored documents.
        Assert.IsType<Parrot>(Json.Deserialize<Cage>("""{"Inside":{"$type":"Old.Place.Parrot, Old.Place"}}""")!.Inside);
        Assert.IsType<Parrot>(
            JsonPolymorph.Deserialize<IAnimal>(JsonPolymorph.Serialize<IAnimal>(new Parrot(), JsonSerializer.Create()))
        );

        // The named type exists, but it is not a marked class; resolving it would let a document
        // choose which classes get created.
        Assert.ThrowsAny<JsonException>(() =>
            Json.Deserialize<Cage>("""{"Inside":{"$type":"System.IO.FileInfo, System.Runtime","FileName":"x"}}""")
        );
        // Full name and assembly are right here; what Fox lacks is the JsonNamed attribute.
        Assert.ThrowsAny<JsonException>(() =>
            Json.Deserialize<Cage>("""{"Inside":{"$type":"Core.Tests.Data.JsonTests+Fox, Core.Tests.Data"}}""")
        );
    }

    /// <summary>
    /// Commas are read as digit grouping, and 2.0005 and -0.0001 are written as 2 and 0. The short
    /// colour f80 doubles each digit to FF8800, and the alpha part of an eight-digit colour is not
    /// written. Enum text is trimmed, but "happy" in the wrong case becomes null and is left out,
    /// whereas a map key such as HAPPY is matched in any case.
    /// </summary>
    [Theory]
    [InlineData("""{"At":"1,000.5; 2"}""", """{"At":"1000.5;2","Cell":"0;0","Tint":"000000"}""")]
    [InlineData("""{"At":"2.0005;-0.0001","Cell":"3;-2.0"}""", """{"At":"2;0","Cell":"3;-2","Tint":"000000"}""")]
    [InlineData("""{"Tint":"f80"}""", """{"At":"0;0","Cell":"0;0","Tint":"FF8800"}""")]
    [InlineData(
        """{"Tint":"FF800020","Wait":"00:01:30","Since":"1.3"}""",
        """{"At":"0;0","Cell":"0;0","Tint":"FF8000","Wait":"00:01:30","Since":"1.3"}"""
    )]
    [InlineData(
        """{"Mood":"Happy ","Kind":2}""",
        """{"At":"0;0","Cell":"0;0","Tint":"000000","Mood":"Happy","Kind":2}"""
    )]
    [InlineData("""{"Mood":"happy"}""", """{"At":"0;0","Cell":"0;0","Tint":"000000"}""")]
    [InlineData(
        """{"Mood":1,"Moods":{"HAPPY":3}}""",
        """{"At":"0;0","Cell":"0;0","Tint":"000000","Mood":"Happy","Moods":{"Happy":3}}"""
    )]
    public void Small_values_are_short_texts(string text, string written) =>
        Assert.Equal(written, Json.Serialize(Json.Deserialize<Values>(text)));

    /// <summary>
    /// The position is the end of the offending token: in the first document the text "7" takes up
    /// characters 7 to 9.
    /// </summary>
    [Theory]
    [InlineData("""{"At":"7"}""", "Error parsing System.Numerics.Vector2 string: 7. Path 'At', line 1, position 9.")]
    [InlineData("""{"At":7}""", "Error parsing System.Numerics.Vector2 object: 7. Path 'At', line 1, position 7.")]
    [InlineData("""{"Mood":[1]}""", "Unexpected token StartArray when parsing enum. Path 'Mood', line 1, position 9.")]
    public void A_failure_says_where_it_happened(string text, string message) =>
        Assert.Equal(message, Assert.ThrowsAny<JsonException>(() => Json.Deserialize<Values>(text)).Message);

    [Fact]
    public void The_reason_of_a_failure_does_not_quote_a_whole_saved_game()
    {
        // The number in Title converts to text without trouble, so the failure is the one at
        // Hours. Its 999 characters are cut to 40 while the type and path remain.
        var text = $$"""{"Title":1,"Hours":"{{new string('x', 999)}}"}""";
        var reason = Assert.ThrowsAny<JsonException>(() => Json.Deserialize<Zoo>(text)).Reason();
        Assert.Matches("^Error converting value \"x{40}…\" to type .*Path 'Hours'", reason);
    }

    [Fact]
    public void A_map_may_be_written_as_the_list_of_its_values()
    {
        // The keys come from the Key of each value, and the list order is kept. A repeated tag is
        // dropped, whereas a repeated or missing key fails.
        var shop = Json.Deserialize<Shop>("""{"Goods":[{"Key":"b"},{"Key":"a"}],"Tags":["x","x"]}""")!;
        Assert.Equal(["b", "a"], shop.Goods.Keys);
        Assert.Equal("""{"Goods":[{"Key":"b"},{"Key":"a"}],"Tags":["x"]}""", Json.Serialize(shop));
        Assert.ThrowsAny<ArgumentException>(() => Json.Deserialize<Shop>("""{"Goods":[{"Key":"b"},{"Key":"b"}]}"""));
        Assert.ThrowsAny<JsonException>(() => Json.Deserialize<Shop>("""{"Goods":[{}]}"""));
    }

    /// <summary>
    /// Json.NET reads an empty text as null where an object is expected, so both documents would
    /// put a null into a collection of the record.
    /// </summary>
    [Theory]
    [InlineData("""{"Goods":[""]}""")]
    [InlineData("""{"ByName":{"a":null}}""")]
    public void A_record_refuses_an_empty_entry(string text) =>
        Assert.Throws<InvalidDataException>(() => Json.Deserialize<Drawer>(text));

    [Fact]
    public void A_number_that_would_be_infinite_is_refused()
    {
        // A float ends near 3.4e38, so 1e300 would turn into infinity on conversion.
        Assert.Throws<InvalidDataException>(() => Json.Deserialize<Step>("""{"Factor":1e300}"""));
        Assert.Equal(1e30f, Json.Deserialize<Step>("""{"Factor":1e30}""").Factor);
    }

    [Fact]
    public void References_are_the_texts_of_their_assets()
    {
        const string text = """{"Screen":"G1","Screens":["G2"],"Seen":{"G3":1}}""";
        var guide = Json.Deserialize<Guide>(text)!;
        Assert.Equal(new TemplateReference("G1"), guide.Screen);
        // Finding the entry with a newly created reference shows that references compare by their
        // text.
        Assert.Equal(1, guide.Seen[new TemplateReference("G3")]);
        Assert.Equal(text, Json.Serialize(guide));
    }

    [Fact]
    public void A_map_converter_on_another_value_logs_the_path()
    {
        using var errors = new LoggedErrors();
        // The attribute puts a dictionary converter on a class that is no dictionary; this is
        // logged with the path and does not throw.
        Json.Serialize(new { Count = new NoMap() });
        Assert.EndsWith("existing value is not IDictionary<string, T>! Path: Count", Assert.Single(errors.Texts));
    }

    [JsonConverter(typeof(JsonConverterDictionary<int>))]
    sealed class NoMap;

    sealed class Guide
    {
        public TemplateReference? Screen { get; set; }
        public List<TemplateReference>? Screens { get; set; }

        [JsonConverter(typeof(JsonConverterDictionary<TemplateReference, int>))]
        public Dictionary<TemplateReference, int> Seen { get; set; } = [];
    }

    interface IAnimal;

    [JsonPolymorph]
    sealed class Dog : IAnimal
    {
        public string? Name;
    }

    [JsonPolymorph("Kitty")]
    sealed class Cat : IAnimal
    {
        /// <summary>
        /// Not zero, so a written default can be told from the 7 that another test sets.
        /// </summary>
        public int Lives = 9;
    }

    [JsonNamed]
    sealed class Parrot : IAnimal;

    /// <summary>
    /// Left without an attribute on purpose: it is the class that must not resolve.
    /// </summary>
    sealed class Fox : IAnimal;

    sealed class Cage
    {
        public IAnimal? Inside;
    }

    sealed class Zoo
    {
        [JsonConverter(typeof(JsonConverterPolymorphicList<IAnimal>))]
        public List<IAnimal> Animals = null!;

        [JsonConverter(typeof(JsonConverterPolymorphic<IAnimal>))]
        public IAnimal? Star;

        [JsonConverter(typeof(JsonConverterPolymorphicDictionary<IAnimal>))]
        public Dictionary<string, IAnimal> ByName = [];
        public string Title = "Zoo";
        /// <summary>
        /// Holds entries from the start, so that appending instead of replacing would show.
        /// </summary>
        public List<int> Hours = [9, 17];
    }

    sealed class Shelf
    {
        public IReadOnlyList<int> Some = [];
        public IReadOnlyDictionary<string, IReadOnlyList<int>> Each = new Dictionary<string, IReadOnlyList<int>>();
    }

    /// <summary>
    /// The numeric values matter: a document may give Happy as 1.
    /// </summary>
    enum Mood
    {
        Calm,
        Happy,
    }

    sealed class Values
    {
        [JsonConverter(typeof(JsonConverterVector2))]
        public Vector2 At { get; set; }

        [JsonConverter(typeof(JsonConverterVector2Int))]
        public Vector2Int Cell { get; set; }

        [JsonConverter(typeof(JsonConverterColor))]
        public Color Tint { get; set; }

        [JsonConverter(typeof(JsonConverterTimeSpan))]
        public TimeSpan? Wait { get; set; }

        [JsonConverter(typeof(JsonConverterVersion))]
        public Version? Since { get; set; }

        [JsonConverter(typeof(JsonConverterStringEnum))]
        public Mood? Mood { get; set; }
        /// <summary>
        /// Has no converter, unlike the member above, so it is read and written as a number; even
        /// 2, which has no name, is kept.
        /// </summary>
        public Mood? Kind { get; set; }

        [JsonConverter(typeof(JsonConverterEnumDictionary<Mood, int>))]
        public Dictionary<Mood, int>? Moods { get; set; }
    }

    readonly record struct Step(float Factor);

    sealed class Drawer : ProfileRecord
    {
        /// <summary>
        /// Json.NET skips private fields unless they carry this attribute.
        /// </summary>
        [JsonProperty]
        readonly List<Good> Goods = [];

        [JsonProperty]
        readonly Dictionary<string, Good> ByName = [];
    }

    sealed record Good(string Key) : IMappedListEntry;

    sealed class Shop
    {
        [JsonConverter(typeof(JsonConverterMappedList<Good>))]
        public Dictionary<string, Good> Goods = [];

        [JsonConverter(typeof(JsonConverterHashSet<string>))]
        public HashSet<string> Tags = [];
    }
}
