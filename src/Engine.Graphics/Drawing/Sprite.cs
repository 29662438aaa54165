using System.Numerics;

namespace Engine.Graphics;

/// <summary>A handle to a recipe. It is baked when first drawn, and again when the theme or scale changes.</summary>
public sealed class Sprite(Func<Theme, Recipe> recipe)
{
    Recipe? _recipe;
    Theme? _theme;
    Patch _patch;
    float _scale;
    int _generation;

    public Sprite(Recipe recipe)
        : this(_ => recipe) { }

    /// <summary>The size in design units, excluding shadows.</summary>
    public Vector2 Size
    {
        get
        {
            var size = (_recipe ??= recipe(Theme.Light)).Size;
            return new(size.Width, size.Height);
        }
    }

    /// <summary>The same picture without bleed. It is baked whole, so that a mesh can sample any place in it.</summary>
    internal Sprite Untrimmed =>
        field ??= new(theme =>
        {
            var whole = recipe(theme);
            return whole with { Key = $"{whole.Key}/untrimmed", Bleed = 0 };
        });

    public static implicit operator Sprite(Recipe recipe) => new(recipe);

    internal ref readonly Patch GetPatch(Atlas atlas, Theme theme, float scale)
    {
        if (_theme != theme)
        {
            _theme = theme;
            _recipe = recipe(theme);
            _generation = 0;
        }
        if (_generation != atlas.Generation || _scale != scale)
        {
            _patch = atlas.Find(_recipe!.Value, scale);
            _generation = _patch.IsBaked ? atlas.Generation : 0;
            _scale = scale;
        }
        return ref _patch;
    }
}
