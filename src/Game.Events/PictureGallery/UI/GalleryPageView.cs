using Engine.Graphics;
using Game.Meta.LiveOps;

namespace Game.Events.PictureGallery;

/// <summary>A page: a header with its name, progress and prize, above the tiles of its pictures.</summary>
sealed class GalleryPageView : Element
{
    /// <summary>The width that three pictures abreast need.</summary>
    public const float WideWidth = 1560;

    const float HeaderHeight = 130,
        Margin = 30,
        RowPitch = 460;

    readonly Header _header = new() { Place = Place.Top(HeaderHeight) };
    readonly DeckBar _progressBar = new(Toy.Brass) { Place = Place.At(1, 0.5f, 340, 48, -130) };
    readonly Label _progressText = new() { Style = new(40, true), Place = Place.At(0, 0.5f, 120, 60, -124) };
    readonly WidgetRewardGiftView _gift = new() { Place = Place.At(1, 0.5f, 104, 104, -44) };
    int _rows;

    public GalleryPageView(PictureGalleryModel gallery, GalleryPage page)
    {
        Page = page;
        Tiles =
        [
            .. gallery.GalleryController.LevelsOf(page.Record).Select(level => new GalleryLevelView(gallery, level)),
        ];
        foreach (var (i, tile) in Tiles.Index())
        {
            tile.Object.Add(new Anchor($"picture_level_{i}"));
            Add(tile);
        }

        var name = new Label($"picturegallery.page.{page.Config.Id}", TextKind.Heading)
        {
            Side = Side.Start,
            MaxLines = 1,
            Place = Place.At(0, 0.5f, 420, 90, 50),
        };
        _progressBar.Add(_progressText);
        _header.Add([
            name,
            page.Record.Status == GalleryPageStatus.Locked ? CreateLockText(gallery) : _progressBar,
            _gift,
        ]);
        Add(_header);
    }

    public GalleryPage Page { get; }
    public IReadOnlyList<GalleryLevelView> Tiles { get; }

    int ShownCount => Tiles.Count(tile => tile.Level.Record.VisualStatus == GalleryLevelStatus.Completed);

    /// <summary>Arranges the tiles in two columns, or in three if there is room for them.</summary>
    public void Fit(float width)
    {
        var columns = width < WideWidth ? 2 : 3;
        var pitch = (width - 2 * Margin) / columns;
        _rows = (Tiles.Count + columns - 1) / columns;
        FixedSize = new(width, HeaderHeight + _rows * RowPitch);
        foreach (var (i, tile) in Tiles.Index())
        {
            var (row, column) = Math.DivRem(i, columns);
            tile.Place = EventFrame.At(
                540 + (column - (columns - 1) / 2f) * pitch,
                HeaderHeight + (row + 0.5f) * RowPitch - 4,
                GalleryLevelView.Width,
                GalleryLevelView.Height
            );
        }
    }

    /// <summary>Fills the page, once it has been injected.</summary>
    public void Initialize(CancellationToken ct)
    {
        foreach (var tile in Tiles)
            tile.Initialize(ct);
        _gift.Initialize(Page.Config.CompleteReward, Page.Record.Status == GalleryPageStatus.Completed);
        _progressBar.Value = ShareOf(ShownCount);
        _progressText.SetLiteral("{0}/{1}", ShownCount, Tiles.Count);
    }

    /// <summary>Animates the tiles that have changed, together with the bar.</summary>
    public async Task UpdateProgress(CancellationToken ct)
    {
        var completed = Tiles.Count(tile => tile.Level.Record.Status == GalleryLevelStatus.Completed);
        var bar =
            completed > ShownCount
                ? Task.WhenAll(
                    _progressBar.UpdateValue(ShareOf(completed), instantly: false, ct: ct),
                    _progressBar.Pulse(0.08f, _progressBar.Duration, ct)
                )
                : Task.CompletedTask;
        await Task.WhenAll([bar, .. Tiles.Select(tile => tile.UpdateProgress(ct))]);
        _progressText.SetLiteral("{0}/{1}", completed, Tiles.Count);
    }

    /// <summary>Keeps the header at the top of the view until the last row reaches it.</summary>
    /// <param name="hidden">How much of the page has been scrolled out at the top.</param>
    public void OnScrolled(float hidden)
    {
        var sunk = Math.Clamp(hidden, 0, Math.Max(0, _rows - 1) * RowPitch);
        _header.Object.Position = new(0, -sunk, 0);
        _header.CoversTiles = sunk > 0;
    }

    float ShareOf(int count) => (float)count / Math.Max(1, Tiles.Count);

    Label CreateLockText(PictureGalleryModel gallery)
    {
        var text = new Label
        {
            Style = new(34, true),
            MaxLines = 2,
            Place = Place.At(1, 0.5f, 440, 100, -160),
        };
        text.Set(
            "picturegallery.main.stage.locked",
            Math.Max(0, Page.Config.LevelsToUnlock - gallery.GalleryController.CompletedLevelsCount)
        );
        return text;
    }

    sealed class Header : Element, IDrawn
    {
        /// <summary>Whether tiles have scrolled under it. Until then the deck's gradient shows through.</summary>
        public bool CoversTiles { get; set; }

        public void Draw(Painter painter)
        {
            if (CoversTiles)
                painter.Fill(default, Size, EventLook.Gallery.Deck.ToColor());
        }
    }
}
