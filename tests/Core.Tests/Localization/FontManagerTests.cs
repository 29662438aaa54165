using Engine.Graphics;
using Engine.Testing;
using Xunit;

namespace Core.Tests.Localization;

public class FontManagerTests
{
    [Fact]
    public void The_language_decides_which_font_draws_a_shared_character()
    {
        using var host = new HeadlessHost();
        var fonts = new FontManager(host.Get<Content>().LoadConfig<FontSettings>());
        Assert.NotEqual(Draw(Locale.KO), Draw(Locale.EN));
        Assert.Equal(3, FontAsset.Find("MPLUSRounded1c")!.Fallbacks.Count);

        Color[] Draw(Locale locale)
        {
            fonts.SetupFontFallbacks(locale);
            host.Canvas.Object.DestroyChildren();
            host.Canvas.Add(new Label(TextKey.Literal("說內值"), TextKind.Title));
            host.Step();
            return host.Pixels();
        }
    }
}
