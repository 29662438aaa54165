namespace Core.Localization;

/// <summary>Resolves text keys in the player's language.</summary>
public interface ILocalizationManager
{
    Locale Locale { get; }

    /// <summary>Adds a listener that is called whenever the texts change.</summary>
    void AddLocalizable(ILocalizable localizable);
    void RemoveLocalizable(ILocalizable localizable);

    /// <param name="key">May include its parameters: <c>reward.title:3;Gold</c>.</param>
    string Localize(string? key, params object[] parameters);

    /// <summary>Adds a provider, which is loaded now and after each change of language.</summary>
    Task Register(ILocalizationProvider provider);
    void Unregister(string id);
    void Unregister(ILocalizationProvider provider);

    /// <summary>Stores the choice and switches the language once all tables have loaded.</summary>
    void SetNewLocale(Locale locale);
}

/// <summary>A source of texts: the game itself or a campaign.</summary>
public interface ILocalizationProvider
{
    string ID { get; }

    /// <summary>Returns the unparsed table, or <c>null</c> if there is none.</summary>
    Task<string?> Load(Locale locale);
}

/// <summary>An object that refreshes its texts when the language or the tables change.</summary>
public interface ILocalizable
{
    void Localize();
}
