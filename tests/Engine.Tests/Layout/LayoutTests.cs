using System.Numerics;
using Engine.Testing;
using Xunit;

namespace Engine.Tests;

public class LayoutTests
{
    public static readonly TheoryData<Func<Element>, string> Groups = new()
    {
        {
            () =>
                new Row { Gap = 10, Align = Align.Start },
            "0,70 50x30 | 60,80 100x20"
        },
        {
            () =>
                new Row
                {
                    Gap = 10,
                    Pack = Align.End,
                    Align = Align.End,
                },
            "240,0 50x30 | 300,0 100x20"
        },
        {
            () =>
                new Row
                {
                    Gap = 10,
                    Pack = Align.Center,
                    Padding = new Padding(20, 0, 0, 0),
                    Align = Align.Stretch,
                },
            "130,0 50x100 | 190,0 100x100"
        },
        {
            () =>
                new Column { Gap = 10 },
            "175,70 50x30 | 150,40 100x20"
        },
        {
            () =>
                new Grid
                {
                    Cell = new(60, 40),
                    Gap = new(10),
                    Columns = 1,
                },
            "0,60 60x40 | 0,10 60x40"
        },
        {
            () =>
                new Grid
                {
                    Cell = new(60, 40),
                    Gap = new(10),
                    Columns = 3,
                    Pack = Align.Center,
                },
            "135,60 60x40 | 205,60 60x40"
        },
        {
            () =>
                new Wrap { Gap = 20 },
            "0,35 190x30 | 210,40 190x20"
        },
        { () => new Element(), "0,0 400x100 | 0,0 400x100" },
    };

    [Theory, MemberData(nameof(Groups))]
    public void Groups_place_their_children(Func<Element> make, string expected)
    {
        var (left, right) = (make(), make());
        foreach (var group in new[] { left, right })
        {
            group.Add(new Element { FixedSize = new(50, 30) });
            group.Add(new Element { FixedSize = new(100, 20) });
        }

        left.Arrange(Vector2.Zero, new(400, 100), mirror: false);
        right.Arrange(Vector2.Zero, new(400, 100), mirror: true);

        Assert.Equal(expected, string.Join(" | ", left.Elements.Select(Describe)));
        Assert.Equal(left.Elements.Select(e => 400 - e.Corner.X - e.Size.X), right.Elements.Select(e => e.Corner.X));
    }

    [Fact]
    public void Free_space_is_divided_by_grow_factor()
    {
        var row = new Row { Gap = 0 };
        foreach (var grow in new[] { 1f, 0, 3 })
            row.Add(new Element { FixedSize = new(100, 10), Grow = grow });

        row.Arrange(Vector2.Zero, new(500, 10), mirror: false);

        Assert.Equal([100, 100, 300], row.Elements.Select(e => e.Size.X));
    }

    [Fact]
    public void A_centered_row_stays_together_around_a_text_that_wraps()
    {
        var row = new Row { Gap = 10, Pack = Align.Center };
        row.Add([new Element { FixedSize = new(50, 30) }, new Words()]);

        row.Arrange(Vector2.Zero, new(300, 40), mirror: false);

        Assert.Equal(["40,5 50x30", "100,0 160x40"], row.Elements.Select(Describe));
    }

    [Fact]
    public void A_magnified_element_places_its_children_where_they_are_seen()
    {
        using var host = new HeadlessHost();
        var child = new Element { Place = Place.At(0, 0, 100, 100) };
        var parent = new Element { child };
        parent.Place = Place.Center(400, 400);
        parent.Zoom = 1.5f;
        host.Canvas.Add(parent);
        host.Step();

        Assert.Equal(Vector2.Transform(child.Size / 2, child.ToView), child.Object.WorldPosition().AsVector2());
        child.Object.SetWorldPosition(new(300, 700, 0));
        Assert.Equal(new(300, 700), Vector2.Transform(child.Size / 2, child.ToView));
    }

    [Fact]
    public void A_wrap_becomes_a_column_when_the_row_does_not_fit()
    {
        var wrap = new Wrap { Gap = 20 };
        for (var i = 0; i < 2; i++)
            wrap.Add(new Element { FixedSize = new(200, 50) });

        Assert.Equal(new(200, 120), wrap.Measure(410));
        wrap.Arrange(Vector2.Zero, new(410, 120), mirror: false);

        Assert.Equal("0,70 410x50 | 0,0 410x50", string.Join(" | ", wrap.Elements.Select(Describe)));
    }

    [Theory, InlineData(1000, 6), InlineData(500, 3), InlineData(100, 3)]
    public void The_columns_of_a_stepped_grid_are_a_multiple(float width, int columns)
    {
        var grid = new Grid
        {
            Cell = new(90),
            Gap = new(10),
            ColumnStep = 3,
        };
        for (var i = 0; i < 6; i++)
            grid.Add(new Element());

        Assert.Equal(columns * 100 - 10, grid.Measure(width).X);
    }

    [Fact]
    public void A_last_row_can_end_below_the_others()
    {
        var grid = new Grid
        {
            Cell = new(90),
            Gap = new(10),
            Pack = Align.Center,
            EndsLastRow = true,
        };
        for (var i = 0; i < 3; i++)
            grid.Add(new Element());

        grid.Arrange(Vector2.Zero, new(210, 190), mirror: false);

        Assert.Equal("10,100 90x90 | 110,100 90x90 | 110,0 90x90", string.Join(" | ", grid.Elements.Select(Describe)));
    }

    static string Describe(Element e) => $"{e.Corner.X:0},{e.Corner.Y:0} {e.Size.X:0}x{e.Size.Y:0}";

    /// <summary>Needs two lines where less than 300 units are free.</summary>
    sealed class Words : Element
    {
        protected override bool CanShrink => true;

        protected override Vector2 MeasureContent(float width) => width < 300 ? new(160, 40) : new(300, 20);
    }
}
