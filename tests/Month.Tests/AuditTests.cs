/*
 * Runs a real game with a `Ledger` and a `Claims` bound into it, both writing to one `Diary`, and
 * provokes one fault per test. The constructor starts the game and audits it once, so that later
 * checks compare with a settled state. A test then acts on the game, may restart it through
 * `RestartWith` on files of its choice, and ends in `AssertComplaint`, which steps, audits and
 * searches the diary.
 */
using Game.Items;
using Game.Testing;
using Xunit;

namespace Month.Tests;

/// <summary>Cheats the player in each way that the month's checks must notice.</summary>
public sealed class AuditTests : IDisposable
{
    /// <summary>
    /// Each key is both the name of the theory case and the text that the complaint must contain,
    /// so it has to match the wording of the ledger.
    /// </summary>
    static readonly Dictionary<string, IPack> Packs = new()
    {
        ["Wand (ConsumablePack)"] = new ConsumablePack(GameItems.Wand, 1),
        ["Lives (TransientPack)"] = new TransientPack(GameItems.Lives, 1),
        ["Lives (UnlimitedPack)"] = new UnlimitedPack(GameItems.Lives, 900),
        ["Coins (PermanentPack)"] = new PermanentPack(GameItems.Coins, PermanentStatus.Acquired),
        ["Capacity boost of Lives"] = new RechargedPack(GameItems.Lives, RechargeType.Capacity, 3, 900),
    };

    readonly Diary _diary = new();
    readonly Ledger _ledger;
    readonly Claims _claims;
    readonly Installation _game;

    public AuditTests()
    {
        _ledger = new(_diary);
        _claims = new(_diary, _ledger);
        _game = new(project =>
        {
            _ledger.Install(project);
            _claims.Install(project);
        });
        _game.Start();
        Audit();
    }

    public static TheoryData<string> Balances => [.. Packs.Keys];

    /// <summary>
    /// Looked up at each use, so that after a restart it comes from the current host.
    /// </summary>
    ItemManager Items => _game.Host.Get<ItemManager>();
    RewardManager Rewards => _game.Host.Get<RewardManager>();

    public void Dispose() => _game.Dispose();

    [Theory, MemberData(nameof(Balances))]
    public void A_balance_that_changes_without_a_transaction(string balance)
    {
        var pack = Packs[balance];
        // Applying the pack at its provider goes round `RewardManager`, so the balance moves with
        // no transaction to explain it.
        Items.Providers.First(provider => provider.Items.Contains(pack.Reference)).Apply(pack);

        AssertComplaint(balance);
    }

    [Fact]
    public void A_payment_that_is_not_saved()
    {
        var before = _game.Files;
        Rewards.StoreAndApply(Prize());
        RestartWith(before);

        AssertComplaint("Storage (ConsumablePack) is 0, but its transactions add up to 3");
    }

    [Fact]
    public void A_prize_that_is_not_saved()
    {
        var before = _game.Files;
        // Stored but not applied, the prize is open in `Claims`. With the older files it is no
        // longer pending and has no payment, which counts as lost.
        Rewards.Store(Prize());
        RestartWith(before);

        AssertComplaint("Storage:3 from test was lost");
    }

    [Fact]
    public void A_win_that_is_not_saved()
    {
        var before = _game.Files;
        _game.Player.Win();
        _game.Player.WaitForLevel();
        RestartWith(before);

        AssertComplaint("The win of level 1 was lost");
    }

    [Fact]
    public void A_win_that_is_not_paid()
    {
        // Raises the level without a reward. The next tick sees the higher level and sets the
        // unpaid wins to 1, and no payment brings them back to 0.
        _game.Player.Progression.LevelWin(checkGroup: false);

        AssertComplaint("was not paid");
    }

    [Fact]
    public void A_prize_that_is_paid_twice()
    {
        Rewards.StoreAndApply(Prize());
        _game.Host.Step();
        Rewards.StoreAndApply(Prize());

        AssertComplaint("Storage:3 from test was paid twice");
    }

    [Fact]
    public void A_prize_that_is_won_again_after_a_kill()
    {
        Rewards.StoreAndApply(Prize());
        _game.Host.Step();
        _claims.NoteKill();
        RestartWith(_game.Files);
        // The second prize needs its own payload, since `Claims` skips a payload it already knows.
        // Its text, "Storage:3 from test", is the same as the one noted before the kill, and that
        // is what gives it away.
        Rewards.StoreAndApply(Prize("another"));

        AssertComplaint("Storage:3 from test was won again after a kill");
    }

    [Fact]
    public void Equal_prizes_of_two_levels_of_a_pass_are_accepted()
    {
        Claim(level: 4, "payload");
        _claims.NoteKill();
        RestartWith(_game.Files);
        Claim(level: 7, "another");
        Audit();
        Assert.Empty(_diary.Complaints);

        void Claim(int level, string payload)
        {
            Rewards.StoreAndApply(Prize(payload));
            // The event must be logged before the step, in which `Claims` puts the place before
            // the prize: "reward_number 4: Storage:3 from test" differs from "reward_number 7:
            // Storage:3 from test", so the second is no echo.
            _game.Host.Get<QMX>().LogEvent("reward", new() { { "payload", payload }, { "reward_number", level } });
            _game.Host.Step();
        }
    }

    static RewardModel Prize(string payload = "payload") =>
        new(TransactionType.Game, payload, Reward.Of(new ConsumablePack(GameItems.Storage, 3)), "test");

    void RestartWith(Dictionary<string, byte[]> files)
    {
        _game.Host.Step();
        // The checks must find nothing yet, so that a later complaint is due to the restart. They
        // come before `IsClosed`, which makes `Claims` ignore ticks and events.
        _ledger.Check();
        _claims.Check();
        Assert.Empty(_diary.Complaints);
        _ledger.IsClosed = true;
        _game.Files = files;
        _game.Start();
    }

    void Audit()
    {
        _ledger.Check();
        _claims.CheckArrival();
    }

    void AssertComplaint(string text)
    {
        _game.Host.Step();
        Audit();
        Assert.Contains(_diary.Complaints, complaint => complaint.Contains(text));
    }
}
