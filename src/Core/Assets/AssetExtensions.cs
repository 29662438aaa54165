using Engine.Graphics;

namespace Core.Assets;

public static class AssetExtensions
{
    static AssetRegistry Registry => Running<AssetRegistry>.Service;

    /// <summary>Names something at all, whether it exists or not.</summary>
    public static bool IsReferenceValid(this AssetReference? reference) =>
        !string.IsNullOrWhiteSpace(reference?.AssetGUID);

    /// <summary>Names an asset which the game has.</summary>
    public static bool IsReferenceExist(this AssetReference? reference) => Registry.Find(reference?.AssetGUID) != null;

    /// <summary>Names an asset of that class which the game has.</summary>
    public static bool IsReferenceExist<T>(this AssetReference<T>? reference) =>
        Registry.Find(reference?.AssetGUID)?.Type.IsAssignableTo(typeof(T)) == true;

    /// <summary>A template is made anew each time, everything else is shared.</summary>
    public static T Load<T>(this AssetReference<T> reference) => Registry.Load<T>(reference.AssetGUID ?? "");

    /// <summary>Shows the sprite that the reference names.</summary>
    public static void LoadAsset(this Picture image, AssetReference reference) => image.Sprite = SpriteOf(reference);

    /// <inheritdoc cref="LoadAsset(Picture, AssetReference)"/>
    public static void LoadAsset(this SpriteView view, AssetReference reference) => view.Sprite = SpriteOf(reference);

    static Sprite SpriteOf(AssetReference reference) => Registry.Load<Sprite>(reference.AssetGUID ?? "");
}
