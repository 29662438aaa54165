using Engine.Graphics;
using SkiaSharp;

namespace Core.Assets;

/// <summary>A downloaded image that holds several named sprites.</summary>
public sealed class SpriteAtlas
{
    readonly Dictionary<string, Sprite> _sprites = [];

    /// <param name="key">Identifies the content, so that baked sprites of another version are not reused.</param>
    /// <param name="sprites">Each sprite's left, top, width and height in pixels.</param>
    public SpriteAtlas(string key, byte[] encodedImage, IReadOnlyDictionary<string, int[]> sprites)
    {
        var image = SKImage.FromEncodedData(encodedImage) ?? throw new InvalidDataException($"{key} has no image");
        foreach (var (name, bounds) in sprites)
        {
            if (bounds is not [>= 0 and var x, >= 0 and var y, > 0 and var width, > 0 and var height])
                throw new InvalidDataException($"The sprite '{name}' needs a left, top, width and height");
            var source = SKRect.Create(x, y, width, height);
            _sprites[name] = new Recipe($"{key}/{name}", source.Size, 0, 0, (canvas, target) =>
                canvas.DrawImage(image, source, target, new SKSamplingOptions(SKFilterMode.Linear))
            );
        }
    }

    public Sprite? GetSprite(string name) => _sprites.GetValueOrDefault(name);
}
