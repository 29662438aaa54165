using Engine.Graphics;
using Newtonsoft.Json;

namespace Core.Localization;

/// <summary>A text key with its parameters.</summary>
public readonly record struct LocalizationText(string? Key, params object[] Parameters)
{
    [JsonIgnore]
    public bool IsValid => !string.IsNullOrEmpty(Key);

    /// <inheritdoc cref="TextKey.IsLiteral"/>
    [JsonIgnore]
    public bool IsLiteral { get; private init; }

    [JsonIgnore]
    public TextKey TextKey => IsLiteral ? TextKey.Literal(Key ?? "") : Key;

    /// <inheritdoc cref="TextKey.Literal"/>
    public static LocalizationText Literal(string? text, params object[] parameters) =>
        new(text, parameters) { IsLiteral = true };

    public static implicit operator LocalizationText(string? key) => new(key);
}

public static class LocalizationTextExtensions
{
    /// <summary>Shows a text that follows the player's language.</summary>
    public static void UpdateKey(this Label label, LocalizationText text) =>
        label.Set(text.TextKey, text.Parameters ?? []);

    /// <inheritdoc cref="UpdateKey(Label, LocalizationText)"/>
    public static void UpdateKey(this Label label, string key, params object[] parameters) =>
        label.Set(key, parameters);

    /// <summary>Shows a text as it is, even if it equals a key.</summary>
    public static void UpdateText(this Label label, string? text) => label.SetLiteral(text);

    /// <summary>Shows the text, or deactivates the label if the text is empty.</summary>
    public static void Show(this Label label, LocalizationText text)
    {
        label.Object.IsActiveSelf = text.IsValid;
        if (text.IsValid)
            label.UpdateKey(text);
    }
}
