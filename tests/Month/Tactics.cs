using System.Numerics;
using Engine.Graphics;
using Engine.Testing;
using Game.Adverts;
using Game.Boosters.UI;
using Game.Competitions.Sprints;
using Game.Core.UI;
using Game.Economy.Adverts;
using Game.Events.Bingo;
using Game.Events.DailyLevels;
using Game.Events.Digger;
using Game.Events.Flasks;
using Game.Events.PictureGallery;
using Game.Events.StepsLimit;
using Game.Items;
using Game.Meta.RewardBox;
using Game.Meta.Tutorials;
using Game.Settings;
using Game.Tutorials;
using Game.Tutorials.UI;
using Kernel.Level;

namespace Month;

/// <summary>What a regular player knows to do in a window. It uses only what the screen shows.</summary>
sealed class Tactics(HeadlessHost host, Hand hand, Witness witness, Random random)
{
    /// <summary>Bounds a visit, so that a game that takes moves without effect shows as a screen that cannot be left.</summary>
    const int MaxMoves = 1500;

    /// <summary>The buttons that give something or join something, and cost nothing.</summary>
    static readonly string[] Welcome =
    [
        "battlepass.claim",
        "gift.claim",
        "offer.free",
        "luckywheel.spin",
        "metacollection.free",
        "lavaquest.start.button",
    ];

    readonly Dictionary<string, int> _tries = [];

    /// <summary>Whether the player repeats a wrong order of flasks once, before learning to think.</summary>
    readonly bool _isForgetful = random.Next(8) > 0;

    public bool IsInSprint => witness.Features.Any(feature => feature is SprintsModel { IsActive: true });

    public static bool IsTaught<TScript>() =>
        InjectionContext.Instance.Container!.TryGet<TutorialManager>()?.IsActive<TScript>() == true;

    /// <summary>Sits through an advert, most times.</summary>
    public bool WatchAdvert()
    {
        if (host.FindAll<TipCard>() is not [var card] || random.Next(10) == 0)
            return false;
        if (!card.IsWatched)
            hand.Pause((int)(TipCard.Seconds / host.Clock.Step));
        hand.Press("ads.card.collect");
        return true;
    }

    /// <summary>Clicks where a tutorial's hand points.</summary>
    public bool FollowFinger()
    {
        if (host.FindAll<HandAdvisor>() is not [var finger, ..])
            return false;
        host.Click(Vector2.Transform(Vector2.Zero, finger.Pivot.ToView));
        return true;
    }

    /// <summary>Presses the button of a level that a hint points at.</summary>
    public bool FollowHint() =>
        IsTaught<DarkModeCoreTutorial>() && hand.Press<SettingsButton>()
        || IsTaught<SpeedX2LevelTutorial>() && HasTries("speed", 1) && hand.Press<SpeedUpToggle>();

    /// <summary>Makes one sensible move in the uppermost window. Returns <c>false</c> if there is none.</summary>
    public bool Move() =>
        HasTries("moves", MaxMoves)
        && witness.Top switch
        {
            null => false,
            // The tutorials of these two wait for the player to go on.
            nameof(DiggerMainWindow) => Dig(),
            nameof(RewardBoxChainScreen) => PressAdvert("box", 2),
            _ when IsTaught<ITutorialScript>() => false,
            nameof(FlasksMainWindow) => PlaceFlask(),
            nameof(PictureGalleryMainWindow) => ChoosePicture(),
            nameof(StepsLimitMainWindow) => PlayMode("steps", 4),
            nameof(DailyLevelsMainWindow) => PlayMode("race", 1),
            nameof(BingoMainWindow) => PressAdvert("locks", 3),
            var window => Accept(window),
        };

    /// <summary>Pays for playing on after a loss, if the button is there.</summary>
    public bool Revive() => hand.Press(hand.Find<PriceButton>(button => Hand.KeyOf(button) == "core.lose.revive"));

    /// <summary>Uses a booster that can save a lost level, if the player owns one.</summary>
    public bool Rescue(LockedValue loss)
    {
        ItemReference[] useful = loss switch
        {
            LockedValue.LoseHard => [GameItems.MoreBelt, GameItems.Storage],
            LockedValue.LoseSoft => [GameItems.Wand],
            _ => [],
        };
        return hand.Press(
            hand.Find<CoreHelperButton>(button =>
                useful.Contains(button.HelperReference)
                && host.Get<Core.Items.ItemManager>().CountOf(button.HelperReference) > 0
            )
        );
    }

    /// <summary>Finds an order for the open segments that no earlier shelf has shown to be wrong.</summary>
    static List<byte>? Deduce(FlasksStageRecord stage, int segment, List<byte> flasks)
    {
        if (flasks.Count == 0)
            return [];
        if (stage.Shelves[0].Entries[segment].State != FlasksShelfSegmentState.Default)
            return Deduce(stage, segment + 1, flasks);
        foreach (
            var flask in flasks.Where(flask => stage.Shelves.Skip(1).All(shelf => shelf.Entries[segment].Id != flask))
        )
            if (Deduce(stage, segment + 1, flasks.FindAll(other => other != flask)) is { } rest)
                return [flask, .. rest];
        return null;
    }

    bool HasTries(string what, int limit) => (_tries[what] = _tries.GetValueOrDefault(what) + 1) <= limit;

    bool Accept(string window)
    {
        var isInvitation = window.EndsWith("StartWindow") || window.EndsWith("WelcomeWindow");
        var button = hand.Find<Button>(one => Welcome.Contains(Hand.KeyOf(one)) || isInvitation && one.IsDefault);
        return button != null && HasTries(window, 8) && hand.Press(button);
    }

    bool PressAdvert(string purpose, int limit) =>
        hand.Find<AdvertPlacementView>(_ => true) is { } button && HasTries(purpose, limit) && hand.Press(button);

    bool PlayMode(string mode, int limit) =>
        hand.Find<Button>(button => Hand.KeyOf(button) == "levelmodes.play") is { } play
        && HasTries(mode, limit)
        && hand.Press(play);

    bool PlaceFlask()
    {
        var window = host.Find<FlasksMainWindow>();
        if (window.IsInAnimation)
            return !window.IsGuided;
        if (witness.Features.OfType<FlasksModel>().FirstOrDefault() is not { CurrentStage: { } stage } flasks)
            return false;
        // One flask too many shows the offer.
        if (!flasks.CheckCurrency(1) && !HasTries("flasks", 1))
            return false;
        var free = stage.Entries.Where(entry => !entry.IsUsed).Select(entry => entry.Id).ToList();
        var order =
            _isForgetful && stage is { Index: 1 or 2, Shelves: [_, var last] }
                ? [.. last.Entries.Select(segment => segment.Id).Where(free.Contains)]
                : Deduce(stage, 0, free) ?? free;
        return order is [var next, ..] && hand.Press(window.EntriesListView.GetView(next)?.Icon);
    }

    bool Dig()
    {
        if (witness.Features.OfType<DiggerModel>().FirstOrDefault() is not { IsStarted: true } digger)
            return false;
        if (digger.ItemScore < 1 && !HasTries("digs", 1) || !HasTries("clods", 120))
            return false;

        // The uncovered part of a gem shows where the rest lies. Every gem covers a dark square of a chessboard.
        var dug = digger.Record.UnlockedCells;
        var begun = digger
            .Record.Gems.Where(gem => gem.Cells().Any(dug.Contains))
            .SelectMany(gem => gem.Cells())
            .ToHashSet();
        var clod = host.FindAll<DiggerFieldCellUI>()
            .Where(cell => !dug.Contains(cell.Position))
            .MinBy(cell => (!begun.Contains(cell.Position), (cell.Position.X + cell.Position.Y) % 2, random.Next()));
        return hand.Press(clod) || digger.ItemScore > 0 && HasTries("waits", 30);
    }

    bool ChoosePicture()
    {
        var tile = host.FindAll<GalleryLevelView>().Find(CanPlay);
        if (tile == null || _tries.ContainsKey("picture") || !HasTries("scrolls", 20))
            return false;
        var place = Hand.CenterOf(tile);
        hand.Pause(1);
        // A click on a tile that still scrolls would miss it.
        if (Hand.CenterOf(tile) != place)
            return true;
        if (hand.Press(tile))
            _tries["picture"] = 1;
        else
            hand.ScrollTo(tile);
        return true;

        bool CanPlay(GalleryLevelView view) =>
            view.Level.Record.Status == GalleryLevelStatus.Available
            || view.Level.Record.Status == GalleryLevelStatus.Locked
                && view.Level.Config.UnlockData switch
                {
                    ConsumablePictureUnlockData price => host.Get<Core.Items.ItemManager>().Has(price.Cost),
                    var other => other is AdsPictureUnlockData,
                };
    }
}
