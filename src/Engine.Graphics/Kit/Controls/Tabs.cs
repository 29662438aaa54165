using System.Numerics;

namespace Engine.Graphics;

/// <summary>A row of tabs, one of which is selected.</summary>
public sealed class Tabs : Inlay
{
    readonly List<Tab> _tabs = [];

    public Tabs(params TextKey[] keys)
    {
        Padding = 0;
        Gap = 0;
        Align = Align.Stretch;
        foreach (var key in keys)
        {
            var index = _tabs.Count;
            var tab = new Tab(key) { Grow = 1, Clicked = () => Choose(index) };
            _tabs.Add(tab);
            Add(tab);
        }
        Choose(0);
    }

    public int SelectedIndex { get; private set; } = -1;
    public Action<int>? Changed { get; set; }

    public void Choose(int index)
    {
        if (SelectedIndex == index)
            return;
        SelectedIndex = index;
        for (var i = 0; i < _tabs.Count; i++)
            _tabs[i].IsSelected = i == index;
        Changed?.Invoke(index);
    }

    protected override Vector2 MeasureContent(float width) => new(width, 106);

    sealed class Tab : Pressable, IDrawn, IGround
    {
        static readonly Sprite Face = KitArt.Plate(Theme.Brand);

        public Tab(TextKey key) =>
            Add(new Label(key, TextKind.Value) { MaxLines = 1, Place = Place.Fill(16, 0, 16, 6) });

        public bool IsSelected { get; set; }

        public Ink InkOn(Theme theme, bool isQuiet) => IsSelected ? Theme.Brand.Ink : theme.InkOnSheet(true);

        public void Draw(Painter painter)
        {
            if (!IsSelected)
                return;
            var before = painter.At;
            painter.At = Matrix3x2.CreateTranslation(6, 0) * before;
            painter.DrawNineSlice(Face, Size - new Vector2(12, 0));
            painter.At = before;
        }
    }
}
