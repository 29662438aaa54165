using Newtonsoft.Json.Linq;

namespace Core.Data;

/// <summary>Gives a new player something to start with.</summary>
public interface IProfileInitializer
{
    /// <summary>The record it fills. It is not asked when that record came back from a backup.</summary>
    Type Record { get; }
    void Initialize();
}

/// <summary>Brings the document of an older game up to date, before it is read.</summary>
public interface IProfileJsonMigration
{
    Task<string> Migrate(string text);
    Task<JObject> Migrate(JObject profile);
}

/// <summary>Brings the records of an older game up to date, after they were read.</summary>
public interface IProfileDataMigration
{
    Task<Profile> Migrate(Profile profile);
}
