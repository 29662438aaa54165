using Engine.Graphics;
using Kernel.Art;
using Kernel.View;
using SkiaSharp;
using Xunit;

namespace Game.Tests.Core;

public sealed class ColorPaletteTests
{
    const string DarkFile = $"{ColorPaletteManager.DARK_THEME_ID}.json";

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_dark_palette_colors_a_running_level_when_the_theme_changes(bool isFlying)
    {
        using var content = new ChangedContent(
            DarkFile,
            """{"ColorPalette": ["00FF00"], "ConveyorSegmentMainMaterial": "FF00FF"}"""
        );
        using var player = new Player(device: content.Device);
        Assert.Equal((false, false), Look());

        if (isFlying)
            player.Click(player.Level.AllContainers[0].Slots[0]);
        player.Host.Get<IUIThemeManager>().Toggle();
        player.Host.Step(isFlying ? 120 : 60);

        Assert.Equal((true, true), Look());
        Assert.Equal(BlockColorPalette.All.Length, player.Get<ColorPaletteManager>().ColorsCount);

        (bool Containers, bool Track) Look()
        {
            var file = Path.GetTempFileName();
            player.Host.Shot(file);
            using var shot = SKBitmap.Decode(file);
            File.Delete(file);
            return (shot.Pixels.Contains(SKColors.Lime), shot.Pixels.Contains(SKColors.Magenta));
        }
    }

    [Fact]
    public void A_damaged_dark_palette_is_reported_and_the_light_one_is_used()
    {
        using var content = new ChangedContent(DarkFile, """{"ColorPalette": []}""");
        using var player = new Player(device: content.Device);
        player.Host.Expect(DarkFile);

        player.Host.Get<IUIThemeManager>().Toggle();

        var palette = player.Get<ColorPaletteManager>();
        Assert.Same(palette.Config, palette.ActiveConfig);
    }

    [Fact]
    public void Listed_entries_replace_the_derived_ones()
    {
        var config = Json.Deserialize<ColorPaletteConfig>(
            """
            {
              "ColorPalette": ["FF0000", "0000FF"],
              "BlockColorPalette": ["110000 220000 330000 440000"],
              "SlotsColorPalette": ["550000"],
              "ConveyorSlotColorPalette": ["660000"],
              "MysterySlotColor": "770000",
              "SlotsInactiveColor": "0000FF",
              "InactiveHiddenSlot": "00FF00",
              "InactiveBlockMaterial": ["880000"]
            }
            """
        )!;

        Assert.Equal(new SKColor(0x44, 0, 0), config.GetBlockColorPalette(2).Tone.Outline);
        Assert.Equal((0x55, 0x66), (config.GetSlotColorByIndex(0).R, config.GetConveyorSlotColorByIndex(0).R));
        Assert.Equal(Tone.Of(0x0000FF), config.GetBlockColorPalette(1).Tone);
        Assert.Equal(new SKColor(0x77, 0, 0), config.MysterySlot.SlotColor);
        Assert.Equal(SKColors.Blue, config.GetBlockColorPalette(1).Covered(Theme.Light).Tint);
        Assert.Equal(Tone.Of(0x880000), config.GetBlockColorPalette(0).Covered(Theme.Light));
        Assert.Equal(SKColors.Lime, config.Hidden.InactiveColor);
        Assert.Equal(config.GetSlotColorByIndex(1), config.GetConveyorSlotColorByIndex(1));
    }
}
