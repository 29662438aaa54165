using System.Diagnostics.CodeAnalysis;

namespace Game.Services.Campaigns.Loading;

/// <summary>Validates names from outside before they become files or folders.</summary>
static class PlainName
{
    const int MaxLength = 128;

    /// <summary>Whether the name has only ASCII letters, digits, "_", "-" and inner dots.</summary>
    public static bool IsValid([NotNullWhen(true)] string? name) =>
        name is { Length: > 0 and <= MaxLength } and [not '.', ..] and [.., not '.']
        && name.All(letter => char.IsAsciiLetterOrDigit(letter) || letter is '_' or '-' or '.');

    /// <summary>Whether the path consists of plain names separated by "/".</summary>
    public static bool IsValidPath([NotNullWhen(true)] string? path) => path?.Split('/').All(IsValid) == true;
}

/// <summary>Thrown when a name from outside is not safe to use in a path.</summary>
sealed class UnsafeNameException(string? name) : Exception($"'{name}' is not a plain name");
