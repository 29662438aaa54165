using System.Diagnostics.CodeAnalysis;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Game.Levels;

/// <summary>Names the level format that the game reads. The first implementation is found automatically.</summary>
public interface ILevelVersionProvider
{
    int CurrentVersion { get; }
}

public sealed class LevelConfigMigrationException(string message) : Exception(message);

/// <summary>One step of upgrading a level document. Subclasses are found automatically.</summary>
public abstract class LevelConfigMigrator
{
    public abstract LevelConfigVersion From { get; }
    public abstract LevelConfigVersion To { get; }

    public abstract void Migrate(JObject document);

    public string Migrate(string json)
    {
        var document = Json.Parse(json);
        Migrate(document);
        return document.ToString(Formatting.None);
    }

    protected void Assert([DoesNotReturnIf(false)] bool condition, string message)
    {
        if (!condition)
            Assert(message);
    }

    [DoesNotReturn]
    protected void Assert(string message) => throw new InvalidOperationException($"[{GetType().Name}] {message}");

    protected T Assert<T>(object? value, string message)
    {
        Assert(value is T, message);
        return (T)value!;
    }
}

/// <summary>Upgrades level documents through a chain of <see cref="LevelConfigMigrator"/> steps.</summary>
public static class LevelConfigMigrationManager
{
    public static IReadOnlyList<LevelConfigMigrator> Migrators { get; } = [.. CreateAll<LevelConfigMigrator>()];

    public static LevelConfigVersion DefaultVersion =>
        field ??= new(
            CreateAll<ILevelVersionProvider>().FirstOrDefault()?.CurrentVersion
                ?? throw new LevelConfigMigrationException("No ILevelVersionProvider implementation found")
        );

    public static LevelConfigVersion? ParseLevelVersion(JObject document) =>
        (int?)document[LevelConfig.VERSION_PROPERTY_NAME] is { } version ? new(version) : null;

    /// <summary>Returns the document at the target version. One without a version is only reformatted.</summary>
    /// <exception cref="LevelConfigMigrationException">The document is newer, or no chain ends at the target.</exception>
    public static string Migrate(string levelConfigJson, LevelConfigVersion? targetVersion = null)
    {
        var target = targetVersion ?? DefaultVersion;
        var document = Json.Parse(levelConfigJson);
        var version = ParseLevelVersion(document);
        if (version == target)
            return levelConfigJson;
        if (version > target)
            throw new LevelConfigMigrationException(
                $"Target level version {target} is lower than current level version {version}"
            );
        foreach (var migrator in version == null ? [] : FindChain(version, target))
            migrator.Migrate(document);
        return document.ToString(Formatting.Indented);
    }

    static List<LevelConfigMigrator> FindChain(LevelConfigVersion from, LevelConfigVersion target)
    {
        List<LevelConfigMigrator> chain = [];
        foreach (var migrator in Migrators.OrderBy(migrator => migrator.To))
        {
            if (migrator.From != (chain.LastOrDefault()?.To ?? from))
                continue;
            chain.Add(migrator);
            if (migrator.To == target)
                return chain;
        }
        throw new LevelConfigMigrationException($"No chain of migrators leads from {from} to {target}");
    }

    static IEnumerable<T> CreateAll<T>() =>
        ReflectionUtils
            .GetAllTypesOf<T>()
            .Where(type => !type.IsAbstract)
            .Select(type => (T)Activator.CreateInstance(type)!);
}
