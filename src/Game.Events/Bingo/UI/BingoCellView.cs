using System.Numerics;
using Engine.Graphics;
using Game.Meta.LiveOps;

namespace Game.Events.Bingo;

/// <summary>A cell of the board. It shows the state of its last update and does not watch its model.</summary>
sealed class BingoCellView : Pressable
{
    const float SlamSeconds = 0.22f,
        SettleSeconds = 0.3f,
        UnlockSeconds = 0.3f;

    static readonly Sprite Open = EventArt.Slab(Toy.Cream),
        Shut = EventArt.Slab(Tone.Of(0x8A4A9C)),
        Sunk = EventArt.Basin(EventLook.Bingo with { Name = "bingo.cell", Deck = EventLook.Bingo.Tone.Shadow }),
        StampFace = BingoArt.Stamp;

    readonly Slice _tile = new(ink: new(EventLook.Bingo.Tone.Shadow.Deep(0.08f).ToColor())),
        _selection = new(BingoArt.Selection) { Place = Place.Fill(-3) };

    readonly Label _number;
    readonly Element _offer;

    /// <param name="side">The width and height of the cell.</param>
    public BingoCellView(BingoCellModel cell, float side)
    {
        Cell = cell;
        _number = new()
        {
            Style = new(side * 0.44f, true),
            MaxLines = 1,
            Place = Place.Fill(0, 0, 0, 8),
        };
        _number.SetLiteral("{0}", cell.Record.Number);
        _offer =
            cell.UnlockType == UnlockType.Advert
                ? new SignPicture(Sign.Film, side * 0.3f)
                : new Picture(cell.Config.UnlockPrice?.LoadItemIcon());
        _offer.Place = Place.At(1, 1, side * 0.3f, side * 0.3f, -6, -6);
        Lock = new(cell.Config.IsLocked ? new(BingoArt.Lock(cell.Config.LockId)) : null)
        {
            Place = Place.Center(side * 0.68f, side * 0.68f, 0, 4),
        };
        Key = new(cell.Config.HasKey ? new(BingoArt.Key(cell.Config.KeyId)) : null)
        {
            Place = Place.At(0, 0, side * 0.48f, side * 0.48f, -8, -6),
        };
        _tile.Add(_number);
        Add([_tile, Lock, _offer, _selection]);
        Overlay.Add([Stamp, Key]);
        _selection.Alpha = 0;
        UpdateState();
    }

    public BingoCellModel Cell { get; }
    public BingoCellDisplayState State { get; private set; }
    public Picture Lock { get; }
    public Picture Key { get; }

    /// <summary>The stamp and the key, which the board places above the lines.</summary>
    public Element Overlay { get; } = new() { IgnoresPointer = true };

    Picture Stamp { get; } = new(StampFace) { Place = Place.Fill(14) };

    public void UpdateSelection(int cellIndex) => _selection.Alpha = cellIndex == Cell.Index ? 1 : 0;

    /// <summary>Bursts the lock or slams the stamp, if the cell has changed since the last update.</summary>
    /// <param name="slammed">Called when the stamp hits the cell.</param>
    public async Task AnimateState(Action<BingoCellView> slammed, CancellationToken ct)
    {
        var loop = Object.Scene!.Loop;
        if (Cell.DisplayState == State)
            return;
        if (State == BingoCellDisplayState.Locked)
            await loop.Play(UnlockSeconds, t => Pose(Lock, 1 + 0.7f * t, 1 - t * t), Ease.OutQuad, ct);
        if (Cell.DisplayState != BingoCellDisplayState.Completed)
        {
            UpdateState();
            return;
        }
        await loop.Play(SlamSeconds, t => Pose(Stamp, 3 - 2.15f * t, t), Ease.InQuad, ct);
        UpdateState();
        slammed(this);
        await loop.Play(SettleSeconds, t => Pose(Stamp, 0.85f + 0.15f * t, 1), Ease.OutElastic, ct);
    }

    static void Pose(Element part, float scale, float alpha)
    {
        part.Object.Scale = new(new Vector2(scale), 1);
        part.Alpha = alpha;
    }

    void UpdateState()
    {
        State = Cell.DisplayState;
        _tile.Sprite = State switch
        {
            BingoCellDisplayState.Locked => Shut,
            BingoCellDisplayState.Completed => Sunk,
            _ => Open,
        };
        _number.Object.IsActiveSelf = State == BingoCellDisplayState.Active;
        _offer.Object.IsActiveSelf = Cell.ManualUnlock != UnlockType.None;
        Key.Alpha = Cell.ShouldShowKey ? 1 : 0;
        Pose(Lock, 1, State == BingoCellDisplayState.Locked ? 1 : 0);
        Pose(Stamp, 1, State == BingoCellDisplayState.Completed ? 1 : 0);
    }
}
