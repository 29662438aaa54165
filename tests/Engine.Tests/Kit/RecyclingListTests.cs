using System.Numerics;
using Engine.Graphics;
using Engine.Testing;
using Xunit;

namespace Engine.Tests;

public sealed class RecyclingListTests : IDisposable
{
    static readonly Vector2 Middle = CanvasDesign.Portrait.Size / 2;

    readonly HeadlessHost _host = new();
    readonly RecyclingList<Button> _list;
    readonly List<int> _clicked = [];
    int _created;

    public RecyclingListTests()
    {
        _list = new(100, Create, Bind)
        {
            Place = Place.Center(600, 500),
            Gap = 0,
            Count = 10_000,
        };
        _host.Canvas.Add(_list);

        Button Create()
        {
            _created++;
            return new();
        }

        void Bind(Button row, int index) => row.Clicked = () => _clicked.Add(index);
    }

    public void Dispose() => _host.Dispose();

    [Fact]
    public void A_few_rows_show_the_right_items_wherever_the_list_is_scrolled()
    {
        int[] items = [5000, 5002, 4999, 17, 9997];
        foreach (var item in items)
        {
            _list.ScrollTo(item);
            _host.Step();
            _host.Click(Middle);
        }

        Assert.Equal(items, _clicked);
        Assert.InRange(_created, 5, 8);
    }

    [Theory, InlineData(5), InlineData(0)]
    public void Shrinking_the_list_drops_the_rows_beyond_its_end(int count)
    {
        _list.ScrollTo(5000);
        _host.Step();

        _list.Count = count;
        _host.Step();
        foreach (var row in _host.FindAll<Button>())
            _host.Click(row);

        Assert.Equal(Enumerable.Range(0, count), _clicked);
    }

    [Fact]
    public void The_keyboard_walks_through_recycled_rows()
    {
        _host.Step();
        for (var i = 0; i <= 30; i++)
            _host.Press(Key.Tab);
        _host.Press(Key.Enter);
        Assert.Equal([30], _clicked);

        _list.ScrollTo(500);
        _host.Step();
        Assert.Null(_host.Canvas.Focused);
    }

    [Fact]
    public void The_scroll_bar_is_dragged_by_its_thumb_and_jumps_to_a_click()
    {
        _host.Step();
        var bar = _host.Find<ScrollBar>();
        var top = bar.ViewBox.Max - new Vector2(10);
        _host.Click(top);
        Assert.Equal(0, _list.Scroll.Offset);

        _host.Drag(top, top - new Vector2(200, 900));
        Assert.NotNull(_list.RowOf(9999));

        _host.Click(bar);
        Assert.Equal(0.5f, _list.Scroll.Position, 0.001f);
    }
}
