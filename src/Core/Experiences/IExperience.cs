namespace Core.Experiences;

/// <summary>Something about the game that can differ from player to player. One shared instance a key.</summary>
public interface IExperienceKey<out T>
{
    string ID { get; }

    /// <summary>What holds when the player's experience says nothing about it.</summary>
    T? DefaultValue { get; }
}

/// <summary>A part of an experience: answers one or more keys.</summary>
public interface IExperienceOverride
{
    string ID { get; }

    /// <summary>True when the server's value changed what this answers.</summary>
    bool ReloadRemoteConfig(string presetID, IRemoteConfigRepository repository);

    bool TryGet<T>(IExperienceKey<T> key, out T? value);
}

public interface IExperienceResolver
{
    T? Resolve<T>(IExperienceKey<T> key);
}
