using System.Globalization;
using Engine.Graphics;
using Game.Progression;

namespace Game.Services.SaveSync;

/// <summary>Shows the level, coins, collected items and date of one save.</summary>
sealed class SynchroProfileView : Column, IDrawn
{
    const string Unknown = "???";

    /// <summary>The last Unix second that can be shown as a date in every time zone.</summary>
    const long LatestTimestamp = 253_000_000_000;

    static readonly Sprite Background = new(KitArt.Inlay);

    readonly Label _level = new(TextKind.Heading),
        _hardCurrency = new(TextKind.Heading),
        _collection = new(TextKind.Heading),
        _date = new(TextKind.Small);

    [Inject]
    readonly ItemConfig _items = null!;

    public SynchroProfileView(string title)
    {
        Padding = 30;
        Gap = 14;
        Align = Align.Stretch;
        var figures = new Row { Gap = 16 };
        figures.Add([
            Figure(IconArt.Star(true), _level, "synchronization.level"),
            Figure(IconArt.Coin, _hardCurrency, "synchronization.coins"),
            Figure(IconArt.Gift, _collection, "synchronization.collection"),
        ]);
        Add([new Label(title, TextKind.Value), figures, _date]);
    }

    /// <param name="timestamp">When the save was written, or <c>null</c> for the one in use.</param>
    public void Setup(Profile profile, long? timestamp)
    {
        var level = profile.Find<ProgressionProfile>().FirstOrDefault()?.LevelGlobalID + 1;
        var coins = profile.Find<ItemProfile>().FirstOrDefault()?.Get<ConsumablePack>(_items.Hard).Amount;
        var collections = profile.Read("MetaCollectionsProfile")?["CollectionsRecords"];
        _level.SetLiteral(level?.ToString(CultureInfo.InvariantCulture) ?? Unknown);
        _hardCurrency.SetLiteral(coins?.ToString(CultureInfo.InvariantCulture) ?? Unknown);
        _collection.SetLiteral("{0}", collections?.Sum(record => (long?)record["CollectedItems"]) ?? 0);
        if (timestamp is { } seconds)
            _date.Set(
                "synchronization.server.lastsaved",
                Time.Format(Math.Clamp(seconds, 0, LatestTimestamp), TimeFormat.g, ":")
            );
        else
            _date.Set("synchronization.popup.last.title");
    }

    public void Draw(Painter painter) => painter.DrawNineSlice(Background, Size);

    static Column Figure(Sprite icon, Label value, string caption)
    {
        value.MaxLines = 1;
        var figure = new Column
        {
            FixedSize = new(240, 216),
            Grow = 1,
            Gap = 0,
            Pack = Align.Center,
        };
        figure.Add([new Picture(icon, 84), value, new Label(caption, TextKind.Small) { MaxLines = 1 }]);
        return figure;
    }
}
