using Newtonsoft.Json.Linq;

namespace Core.Data;

/// <summary>Sets up a record for a new player. Implementations are bound automatically.</summary>
public interface IProfileInitializer
{
    /// <summary>The record to set up. The initializer is skipped if the record was restored from a backup.</summary>
    Type Record { get; }
    void Initialize();
}

/// <summary>Migrates the JSON of a profile from an older version before it is deserialized.</summary>
public interface IProfileJsonMigration
{
    Task<string> Migrate(string text);
    Task<JObject> Migrate(JObject profile);
}

/// <summary>Migrates the records of a profile from an older version after they are deserialized.</summary>
public interface IProfileDataMigration
{
    Task<Profile> Migrate(Profile profile);
}

/// <summary>Removes the personal data from a profile that was made from a template.</summary>
public interface IProfileTemplateMigration
{
    Task<Profile> Migrate(Profile profile);
}
