using Kernel.Art;
using Levels.Layouts;
using Levels.Making;

namespace Levels.Tests;

public class LayoutTests
{
    [Fact]
    public void A_container_wants_the_color_that_its_layout_names()
    {
        const string Text = """
            Two of the three rows have a color.

            flag
            #####
            #...#
            #...#
            ##S##
            4x1 0 .8 royal
            4x1 0 0
            4x1 0 -.8 cherry
            """;
        var layout = Layout.Read(Text)["flag"];

        var level = new Draft(new(21, layout, 85, []), seed: 1).Complete()!;

        var wanted = level.CellSlots.Chunk(4).Select(row => BlockColorPalette.All[row[0].Color]).ToList();
        Assert.Equal([BlockColorPalette.Royal, BlockColorPalette.Cherry], [wanted[0], wanted[2]]);
        Assert.Equal(3, wanted.Distinct().Count());
    }
}
