using Game.Identity;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Game.Services.BuiltIn;

/// <summary>
/// A leaderboard service without other players or state. Its leaderboards have no boards, so the client adds the
/// player and bots; its tops are computed from the date.
/// </summary>
public sealed class LeaderboardService(NicknameConfig nicknames, AvatarConfig avatars, FrameConfig frames) : IService
{
    const int TopBots = 49;

    public string Name => "leaderboard";

    public Reply Answer(Call call) =>
        call.Path.Split('/', 4) switch
        {
            ["", "leaderboard", "insert"] => Leaderboard(Json.Parse(call.Body), null),
            ["", "leaderboard", "select" or "update", var id] => Leaderboard(Json.Parse(call.Body), id),
            ["", "leaderboard", "remove", ..] => Reply.Text("{}"),
            ["", "top"] => Tops(Json.Parse(call.Body)),
            _ => Reply.NotFound,
        };

    static Reply Leaderboard(JObject request, string? id)
    {
        var user = request["user"]!;
        var reply = new JObject
        {
            ["id"] = id ?? Hash.Compute($"{request["tournament"]}/{user["id"]}"),
            ["tournament"] = request["tournament"],
            ["data"] = new JObject(),
            ["users"] = new JObject { [(string)user["id"]!] = user },
        };
        return Reply.Text(reply.ToString(Formatting.None));
    }

    static JObject Top(IEnumerable<JObject> users) =>
        new()
        {
            ["top"] = new JObject(
                users
                    .OrderByDescending(user => (int)user["levelsCompleted"]!)
                    .Select(user => new JProperty(
                        (string)user["id"]!,
                        new JObject { ["levelsCompleted"] = user["levelsCompleted"] }
                    ))
            ),
        };

    Reply Tops(JObject player)
    {
        // The country plays less than the rest of the world, so its top is the easier one to reach.
        var names = nicknames.GetNicknames().Shuffle(new Random(1));
        JObject[] world = [.. Enumerable.Range(0, TopBots).Select(seat => Bot(seat, names, maxLevel: 420))];
        JObject[] country = [.. Enumerable.Range(TopBots, TopBots).Select(seat => Bot(seat, names, maxLevel: 190))];
        JObject[] everyone = [.. world, .. country];
        var best = everyone.OrderByDescending(user => (int)user["levelsCompleted"]!).Take(TopBots);
        var reply = new JObject
        {
            ["globalTop"] = Top(best.Append(player)),
            ["countryTop"] = Top(country.Append(player)),
            ["users"] = new JObject(everyone.Append(player).Select(user => new JProperty((string)user["id"]!, user))),
        };
        return Reply.Text(reply.ToString(Formatting.None));
    }

    /// <summary>Returns the bot in a seat. It climbs for some months and then makes way, so the tops stay in reach.</summary>
    JObject Bot(int seat, List<string> names, int maxLevel)
    {
        var schedule = new Random(seat);
        var lifetime = schedule.Next(40, 120) * (long)TimeMachine.DAY_IN_S;
        var (generation, age) = Math.DivRem(TimeMachine.NowUnixSeconds() + schedule.NextInt64(lifetime), lifetime);
        var random = new Random(seat + 1000 * (int)generation);
        var finalLevel = random.Next(maxLevel / 5, maxLevel);
        return new()
        {
            ["id"] = $"top_{seat}_{generation}",
            ["nickname"] = names.Count > 0 ? names[seat % names.Count] : null,
            ["avatar"] = avatars.Items.Random(random)?.AssetGUID,
            ["frame"] = frames
                .Items.Where(frame => frame.AssetName?.Contains("Vip") == false)
                .Random(random)
                ?.AssetGUID,
            ["levelsCompleted"] = (int)(finalLevel * (0.25 + 0.75 * age / lifetime)),
        };
    }
}
