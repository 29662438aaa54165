/*
 * Enters a level through Player and checks that the top colour of its backdrop follows skin
 * number, theme and difficulty, negative skin numbers included.
 */
using Engine.Graphics;
using Game.Core;
using Game.Skins;
using Xunit;

namespace Game.Tests.Settings;

public class SkinTests
{
    [Theory]
    [InlineData(0, false, Difficulty.Normal, "DFE8FF")]
    [InlineData(0, true, Difficulty.Normal, "2B2856")]
    [InlineData(-5, false, Difficulty.Normal, "DFF7EC")]
    [InlineData(1, true, Difficulty.Hard, "4A1E30")]
    public void The_level_s_backdrop_follows_skin_theme_and_difficulty(
        int skin,
        bool isDark,
        Difficulty difficulty,
        string top
    )
    {
        using var player = new Player();
        var scene = player.Host.Find<CoreScene>();
        scene.ShowMood(difficulty);
        player.Host.Get<SkinColorManager>().SetSkin(skin);
        // The theme may already have the requested value, as in the light cases, so forceNotify
        // makes listeners react regardless.
        player.Host.Get<SkinColorManager>().SetDarkTheme(isDark, forceNotify: true);
        Assert.Equal(Color.Parse(top), scene.Object.Find<Backdrop>()!.Colors?.Top);
    }
}
