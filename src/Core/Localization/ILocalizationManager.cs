namespace Core.Localization;

/// <summary>Gives every text of the game in the player's language.</summary>
public interface ILocalizationManager
{
    Locale Locale { get; }

    /// <summary>Hears of every change of the texts.</summary>
    void AddLocalizable(ILocalizable localizable);
    void RemoveLocalizable(ILocalizable localizable);

    /// <param name="key">May bring its parameters along: <c>reward.title:3;Gold</c>.</param>
    string Localize(string? key, params object[] parameters);

    /// <summary>Adds a source of texts, now and after each change of language.</summary>
    Task Register(ILocalizationProvider provider);
    void Unregister(string id);
    void Unregister(ILocalizationProvider provider);

    /// <summary>Keeps the choice and switches as soon as all texts are there.</summary>
    void SetNewLocale(Locale locale);
}

/// <summary>One source of texts: the game's own, or a campaign's.</summary>
public interface ILocalizationProvider
{
    string ID { get; }

    /// <summary>The whole table as it was written; nothing when there is none.</summary>
    Task<string?> Load(Locale locale);
}

/// <summary>Shows texts, and asks for them again when told.</summary>
public interface ILocalizable
{
    void Localize();
}
