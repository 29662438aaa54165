using System.Security.Cryptography;

namespace Game.Services.Campaigns.Loading;

/// <summary>The file "catalog.json", which lists a campaign's files. Each file is one bundle.</summary>
sealed record ContentCatalog(string Content, IReadOnlyList<CatalogFile> Files)
{
    public const string FILENAME = "catalog.json";

    /// <summary>The ending of a configuration's file name, after the campaign type.</summary>
    public const string CONFIG_ENDING = "Config.json";

    public static string HashOf(byte[] data) => Convert.ToHexStringLower(SHA256.HashData(data));

    /// <summary>Returns the placeholder for the content server of a kind ("LC" or "EC").</summary>
    public static string PlaceholderOf(string kind) => $"$CDN_{kind}$";

    public static ContentCatalog Parse(string text)
    {
        if (Json.Deserialize<ContentCatalog>(text.TrimStart('\uFEFF')) is not { Content: { }, Files: { } } catalog)
            throw new InvalidDataException("The catalog lacks \"Content\" or \"Files\"");
        foreach (var file in catalog.Files)
        {
            if (file is not { Address: { }, Hash.Length: 2 * SHA256.HashSizeInBytes })
                throw new InvalidDataException($"The file '{file?.Path}' lacks an address or a SHA-256 hash");
            if (!PlainName.IsValidPath(file.Path))
                throw new UnsafeNameException(file.Path);
            if (!PlainName.IsValid(file.Hash))
                throw new UnsafeNameException(file.Hash);
        }
        return catalog.Files.DistinctBy(file => file.Path).Count() == catalog.Files.Count
            ? catalog
            : throw new InvalidDataException("The catalog lists a file twice");
    }
}

/// <param name="Path">The path within the campaign's folder.</param>
/// <param name="Address">The download address, which begins with the placeholder for the content server.</param>
/// <param name="Hash">The SHA-256 of the file.</param>
sealed record CatalogFile(string Path, string Address, string Hash);
