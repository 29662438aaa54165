namespace Core.Assets;

public static class AssetExtensions
{
    /// <summary>Names something at all, whether it exists or not.</summary>
    public static bool IsReferenceValid(this AssetReference? reference) => !string.IsNullOrWhiteSpace(reference?.AssetGUID);

    /// <summary>Names an asset of that class which the game has.</summary>
    public static bool IsReferenceExist<T>(this AssetReference? reference) =>
        reference.IsReferenceValid() && Running<AssetRegistry>.Service.Find(reference!.AssetGUID) is { } entry && entry.Type.IsAssignableTo(typeof(T));
}
