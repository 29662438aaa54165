namespace Core.Experiences;

/// <summary>Identifies a setting that can differ between players. Each key has one shared instance.</summary>
public interface IExperienceKey<out T>
{
    string ID { get; }

    /// <summary>The value used when the player's experience does not override it.</summary>
    T? DefaultValue { get; }
}

/// <summary>A part of an experience that supplies values for one or more keys.</summary>
public interface IExperienceOverride
{
    string ID { get; }

    /// <summary>Reloads the server's value and returns whether it changed.</summary>
    bool ReloadRemoteConfig(string presetID, IRemoteConfigRepository repository);

    bool TryGet<T>(IExperienceKey<T> key, out T? value);
}
