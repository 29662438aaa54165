using Engine.Graphics;

namespace Core.Localization;

/// <summary>A text by its key, with what is put into it.</summary>
public readonly record struct LocalizationText(string? Key, params object[] Parameters)
{
    public bool IsValid => !string.IsNullOrEmpty(Key);

    public static implicit operator LocalizationText(string? key) => new(key);
}

public static class LocalizationTextExtensions
{
    /// <summary>Shows the text; without one, the label is switched off.</summary>
    public static void Show(this Label label, LocalizationText text)
    {
        label.Object.IsActiveSelf = text.IsValid;
        if (text.IsValid)
            label.Set(text.Key!, text.Parameters ?? []);
    }
}
