using Engine.Graphics;

namespace Core.Assets;

public static class AssetExtensions
{
    static AssetRegistry Registry => Running<AssetRegistry>.Service;

    /// <summary>Whether the reference has a GUID. The asset need not exist.</summary>
    public static bool IsReferenceValid(this AssetReference? reference) =>
        !string.IsNullOrWhiteSpace(reference?.AssetGUID);

    /// <summary>Whether the referenced asset exists.</summary>
    public static bool IsReferenceExist(this AssetReference? reference) => Registry.Find(reference?.AssetGUID) != null;

    /// <summary>Whether the referenced asset exists and is a <typeparamref name="T"/>.</summary>
    public static bool IsReferenceExist<T>(this AssetReference<T>? reference) =>
        Registry.Find(reference?.AssetGUID)?.Type.IsAssignableTo(typeof(T)) == true;

    /// <summary>Loads the asset. Templates are instantiated on every call; other assets are shared.</summary>
    public static T Load<T>(this AssetReference<T> reference) => Registry.Load<T>(reference.AssetGUID ?? "");

    /// <summary>Shows the referenced sprite.</summary>
    public static void LoadAsset(this Picture image, AssetReference reference) =>
        image.Sprite = SpriteFor(image, reference);

    /// <inheritdoc cref="LoadAsset(Picture, AssetReference)"/>
    public static void LoadAsset(this SpriteView view, AssetReference reference) =>
        view.Sprite = SpriteFor(view, reference);

    /// <summary>Releases a handle if it is valid and has a result.</summary>
    public static void ReleaseSafe(this AssetHandle? handle)
    {
        if (handle is { IsValid: true, Result: not null })
            handle.Release();
    }

    /// <summary>Loads a sprite and keeps it until the target's object is destroyed or loads another.</summary>
    static Sprite SpriteFor(Component target, AssetReference reference)
    {
        var registry = Registry;
        var guid = reference.AssetGUID ?? "";
        var sprite = registry.Load<Sprite>(guid);
        if (!target.HasObject || target.IsDestroyed)
            return sprite;
        registry.Retain(guid);
        var holder = target.Object.Get<HandlerContainer>() ?? target.Object.Add<HandlerContainer>();
        holder.Initialize(new(sprite, () => registry.Release(guid)));
        return sprite;
    }
}
