using Xunit;

namespace Game.Tests.Saves;

public class PolymorphKeyTests
{
    /// <summary>Saved games and server data name these classes, so each must be registered under its name.</summary>
    [Fact]
    public void Every_class_with_a_published_key_is_registered()
    {
        var keys = File.ReadLines(Path.Combine(AppContext.BaseDirectory, "Saves", "PolymorphKeys.txt")).ToHashSet();
        var published = ReflectionUtils
            .GetAllTypes()
            .Where(type => type is { IsClass: true, IsAbstract: false } && keys.Contains(type.Name))
            .ToList();
        Assert.Contains(typeof(InjectionData), published);
        Assert.All(published, type =>
            Assert.True(JsonPolymorphBuilder.GetClass(type.Name) != null, $"{type} needs [JsonPolymorph]")
        );
    }
}
