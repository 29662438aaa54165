using System.Text;
using Game.Economy.Charges;
using Game.Economy.Tests.Offers;
using Game.Identity;
using Game.Items;
using Xunit;

namespace Game.Economy.Tests.Charges;

public sealed class ChargeTests : OfferTest
{
    /// <summary>What the server lists until it is discharged.</summary>
    readonly List<(string ID, string Json)> _held = [];

    LoopbackServer _server = null!;
    bool _refusesDischarge;
    string? _garbled;
    Action? _onDischarge;

    IReadOnlyList<string> Stored => Host.Get<IProfileManager>().Get<ChargeProfile>().Charges;

    [Fact]
    public void Each_kind_is_paid_once_and_only_what_was_applied_is_discharged()
    {
        StartPolling("DailyOffer");
        var coins = Player.Coins;
        Hold("coins", "ConsumablePackCharge", GameItems.Coins.Reference, 50);
        Hold("coins", "ConsumablePackCharge", GameItems.Coins.Reference, 50);
        Hold("unknown", "ConsumablePackCharge", "no such item", 1);
        Hold("spend", "ConsumablePackCharge", GameItems.Coins.Reference, -7);
        Hold("refused", "ConsumablePackCharge", GameItems.Coins.Reference, -1_000_000);
        Hold("nothing", "UnlimitedPackCharge", GameItems.Lives.Reference, 0);
        Hold("lives", "UnlimitedPackCharge", GameItems.Lives.Reference, 30);
        Hold("transient", "TransientPackCharge", GameItems.Wand.Reference, 2);
        Hold("frame", "PermanentPackCharge", PlayerItems.GoldFrame.Reference);
        Hold("", "ConsumablePackCharge", GameItems.Coins.Reference, 1000);
        Hold("alien", "OfferProfile", "x");
        Hold("gift", "OfferCharge", "gift_belt");
        Hold("missing", "OfferCharge", "no such product");
        Hold("pass", "BattlePassCharge", "gift_belt");
        var wands = Player.CountOf(GameItems.Wand);
        Poll();
        Poll();
        Player.Collect();
        Player.Collect();

        Assert.Equal(["unknown", "nothing", "", "alien", "missing", "pass"], _held.Select(charge => charge.ID));
        Assert.Equal((coins + 50 - 7 + 25, wands + 2), (Player.Worth, Player.CountOf(GameItems.Wand)));
        Assert.InRange(Host.Get<ItemManager>().UnlimitedSecondsOf(GameItems.Lives), 1780, 1800);
        Assert.True(Host.Get<ItemManager>().Has(new PermanentPack(PlayerItems.GoldFrame, PermanentStatus.Acquired)));
        Assert.Equal(["gift_belt"], Offer.Record.Purchases);
        Assert.Empty(Stored);
    }

    [Fact]
    public void Gifts_that_arrive_behind_an_open_window_are_shown_one_after_another()
    {
        StartPolling("DailyOffer");
        var worth = Player.Worth;
        ShowAlert();
        Hold("coins", "ConsumablePackCharge", GameItems.Coins.Reference, 50);
        Hold("gift", "OfferCharge", "gift_belt");
        Poll();
        Hold("more", "ConsumablePackCharge", GameItems.Coins.Reference, 30);
        Poll();
        Assert.Empty(_held);
        CollectBehindAlert(3);
        Assert.Equal(worth + 50 + 30 + 25, Player.Coins);
        Assert.False(IsAnyWindowShown);
    }

    [Fact]
    public void A_charge_that_is_listed_again_after_a_kill_before_its_discharge_is_paid_once()
    {
        StartPolling();
        var coins = Player.Coins;
        Hold("coins", "ConsumablePackCharge", GameItems.Coins.Reference, 50);
        Dictionary<string, byte[]>? atDischarge = null;
        _onDischarge = () => atDischarge ??= Game.Files;
        _refusesDischarge = true;
        Poll();

        Game.Files = atDischarge!;
        _refusesDischarge = false;
        Restart();
        Host.Until(() => _held.Count == 0 && Stored.Count == 0, 1200);
        Assert.Equal(coins + 50, Player.Worth);
    }

    [Theory]
    [InlineData("{", "cannot be processed")]
    [InlineData("""{"data": "not base 64"}""", "cannot be processed")]
    public void A_garbled_answer_is_logged_and_the_next_poll_works(string answer, string error)
    {
        StartPolling();
        Host.Expect(error);
        Hold("coins", "ConsumablePackCharge", GameItems.Coins.Reference, 50);
        _garbled = answer;
        Poll();
        _garbled = null;
        Poll();
        Assert.Empty(_held);
    }

    [Fact]
    public void An_unreadable_charge_does_not_void_the_others()
    {
        StartPolling();
        Host.Expect("Charge bad cannot be read");
        _held.Add(("bad", """{"Id": "bad", "Type": "ConsumablePackCharge", "Data": {"count": "many"}}"""));
        Hold("coins", "ConsumablePackCharge", GameItems.Coins.Reference, 50);
        Poll();
        Assert.Equal("bad", Assert.Single(_held).ID);
    }

    [Fact]
    public void A_failing_server_is_polled_again()
    {
        StartPolling();
        Hold("coins", "ConsumablePackCharge", GameItems.Coins.Reference, 50);
        _server.Fail = _ => Reply.Text("", 500);
        Host.Get<ChargeManager>().ForcePush();
        Host.Until(() => Host.Lines.Exists(line => line.Contains("[Charger] loading failure")));
        _server.Fail = null;
        Poll();
        Assert.Empty(_held);
    }

    [Fact]
    public void A_slow_list_and_a_slow_discharge_pay_once_however_often_the_game_asks()
    {
        StartPolling();
        var coins = Player.Coins;
        Hold("coins", "ConsumablePackCharge", GameItems.Coins.Reference, 50);
        _server.Calls.Clear();
        _server.IsPaused = true;
        Poll();
        Poll();
        Assert.Equal(coins, Player.Worth);

        _server.Garble = (_, reply) =>
        {
            _server.IsPaused = true;
            return reply;
        };
        _server.IsPaused = false;
        Host.Until(() => Stored.Count == 1, 100_000);
        Poll();
        Poll();

        _server.Garble = null;
        _server.IsPaused = false;
        Host.Until(() => Stored.Count == 0);
        Assert.Equal(["/charges", "/charges/discharge"], _server.Calls.Select(call => call.Uri.AbsolutePath));
        Assert.Equal(coins + 50, Player.Worth);
    }

    public override void Dispose()
    {
        base.Dispose();
        _server.Dispose();
    }

    protected override void Install(DependencyContainer project)
    {
        _server?.Dispose();
        _server = new(Answer);
        _server.Install(project, Server.Charger);
    }

    void StartPolling(params string[] offers)
    {
        Start(26, offers);
        Host.Until(() => _server.Calls.Count > 0);
        Host.Step(10);
    }

    void Poll()
    {
        Host.Get<ChargeManager>().ForcePush();
        Host.Step(30);
    }

    void Hold(string id, string type, object item, int count = 0) =>
        _held.Add(
            (
                id,
                Json.Serialize(
                    new
                    {
                        Id = id,
                        Type = type,
                        Data = new { itemGuid = item.ToString(), count },
                    }
                )
            )
        );

    Reply Answer(Call call)
    {
        if (call.Uri.AbsolutePath == "/charges")
        {
            var list = $"[{string.Join(',', _held.Select(charge => charge.Json))}]";
            return Reply.Text(
                _garbled ?? Json.Serialize(new { data = Convert.ToBase64String(Encoding.UTF8.GetBytes(list)) })
            );
        }
        _onDischarge?.Invoke();
        var ids = _refusesDischarge ? "" : Uri.UnescapeDataString(call.Body)["charges=".Length..];
        _held.RemoveAll(charge => ids != "" && ids.Split(',').Contains(charge.ID));
        return Reply.Text(ids);
    }
}
