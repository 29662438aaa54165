using Engine.Graphics;

namespace Core.Assets;

/// <summary>Answers requests for sprite atlases. A request waits until a provider that has the atlas registers.</summary>
public sealed class SpriteAtlasProvider
{
    readonly List<IAtlasProvider> _providers = [];
    readonly Dictionary<string, List<Action<SpriteAtlas?>>> _requests = [];

    public void Request(string name, Action<SpriteAtlas?> callback)
    {
        Log.Info($"[Sprite Atlas Provider] Atlas requested: {name}");
        if (_providers.Find(other => other.CanProvide(name)) is { } provider)
            provider.Provide(name, callback);
        else if (!_requests.TryAdd(name, [callback]))
            _requests[name].Add(callback);
    }

    /// <summary>Shows a sprite of an atlas as soon as the atlas is available.</summary>
    public void Show(Picture picture, string atlasName, string spriteName) => Request(atlasName, atlas =>
        {
            if (!picture.IsDestroyed)
                picture.Sprite = atlas?.GetSprite(spriteName);
        });

    public void Register(IAtlasProvider provider)
    {
        Log.Info($"[Sprite Atlas Provider] Provider registered: {provider}");
        foreach (var name in _requests.Keys.Where(provider.CanProvide).ToList())
            if (_requests.Remove(name, out var callbacks))
                provider.Provide(name, callbacks);
        _providers.Add(provider);
    }

    public void Unregister(string id) => _providers.FindAll(provider => provider.ID == id).ForEach(Unregister);

    public void Unregister(IAtlasProvider provider)
    {
        Log.Info($"[Sprite Atlas Provider] Provider unregistered: {provider}");
        _providers.Remove(provider);
    }
}
