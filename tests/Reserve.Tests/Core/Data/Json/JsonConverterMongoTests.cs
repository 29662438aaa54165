using Newtonsoft.Json;

namespace Core.Tests.Data;

public sealed class JsonConverterMongoTests
{
    [Fact]
    public void The_database_notation_names_the_size_of_integers() =>
        Assert.Equal(
            "[NumberInt(5),NumberLong(5),NumberInt(1)]",
            Json.Serialize(new object[] { 5, 5L, DayOfWeek.Monday }, Formatting.None, [new JsonConverterMongo(true)])
        );
}
