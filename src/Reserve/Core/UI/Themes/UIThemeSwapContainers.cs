namespace Core.UI;

/// <summary>Restyles elements when the theme changes. Sprites made from the theme follow it without this.</summary>
public abstract class UIThemeSwapContainerBase : Component
{
    IUIThemeManager? _themes;

    [Inject]
    public void Construct(IUIThemeManager themeManager)
    {
        _themes = themeManager;
        ApplyTheme();
    }

    [EventHandler(UIThemeEvent.CHANGED)]
    public void ApplyTheme()
    {
        if (_themes != null)
            ApplyBindings(_themes.IsDark);
    }

    public abstract void ApplyBindings(bool useDarkTheme);

    protected override void Enabled() => ApplyTheme();
}

/// <summary>The two looks of one element.</summary>
public abstract class UIThemeBinding
{
    public bool IsEnabled { get; init; } = true;

    public abstract void Apply(bool useDarkTheme);
}

/// <inheritdoc/>
public abstract class UIThemeSwapContainer<T>(IReadOnlyList<T> bindings) : UIThemeSwapContainerBase
    where T : UIThemeBinding
{
    public override void ApplyBindings(bool useDarkTheme)
    {
        foreach (var binding in bindings.Where(binding => binding.IsEnabled))
            binding.Apply(useDarkTheme);
    }
}

/// <inheritdoc/>
public sealed class UIThemeImageSwapContainer(params IReadOnlyList<UIThemeImageSpriteBinding> bindings)
    : UIThemeSwapContainer<UIThemeImageSpriteBinding>(bindings);

/// <inheritdoc/>
public sealed class UIThemeTextMaterialSwapContainer(params IReadOnlyList<UIThemeTextMaterialBinding> bindings)
    : UIThemeSwapContainer<UIThemeTextMaterialBinding>(bindings);

/// <inheritdoc/>
public sealed class UIThemeRectTransformSwapContainer(params IReadOnlyList<UIThemeRectTransformBinding> bindings)
    : UIThemeSwapContainer<UIThemeRectTransformBinding>(bindings);

/// <summary>Swaps a picture's sprite and tint. The light sprite stands in for a missing dark one.</summary>
public sealed class UIThemeImageSpriteBinding(Picture image) : UIThemeBinding
{
    public Sprite? LightSprite { get; init; } = image.Sprite;
    public Sprite? DarkSprite { get; init; }
    public Color LightColor { get; init; } = Color.White;
    public Color DarkColor { get; init; } = Color.White;

    public override void Apply(bool useDarkTheme)
    {
        image.Sprite = (useDarkTheme ? DarkSprite : null) ?? LightSprite ?? image.Sprite;
        image.Tint = useDarkTheme ? DarkColor : LightColor;
    }
}

/// <summary>Swaps a label's ink. The light ink is the label's own by default.</summary>
public sealed class UIThemeTextMaterialBinding(Label text) : UIThemeBinding
{
    public Ink? LightMaterial { get; init; } = text.Ink;
    public Ink? DarkMaterial { get; init; }

    public override void Apply(bool useDarkTheme) => text.Ink = (useDarkTheme ? DarkMaterial : null) ?? LightMaterial;
}

/// <summary>Swaps an element's position and size.</summary>
public sealed class UIThemeRectTransformBinding(Element target) : UIThemeBinding
{
    public Vector2 LightAnchoredPosition { get; init; }
    public Vector2 LightSizeDelta { get; init; }
    public Vector2 DarkAnchoredPosition { get; init; }
    public Vector2 DarkSizeDelta { get; init; }

    public override void Apply(bool useDarkTheme) =>
        target.Place = target.Place with
        {
            Position = useDarkTheme ? DarkAnchoredPosition : LightAnchoredPosition,
            SizeDelta = useDarkTheme ? DarkSizeDelta : LightSizeDelta,
        };
}
