using System.Text;
using Game.Items;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Xunit;

namespace Game.Tests.Saves;

/// <summary>Damages the profile of a played game at random. Set LOOPLINE_FUZZ=2000 for the full run.</summary>
public sealed class ProfileFuzzTests(ITestOutputHelper output)
{
    const string File = Profile.FILE_NAME;

    /// <summary>The members whose values are the level and the coins.</summary>
    static readonly string[] ProgressMembers = ["LevelActiveID", "LevelGlobalID", "Amount"];

    static readonly JToken[] Replacements =
    [
        JValue.CreateNull(),
        "",
        "text",
        "ItemProfile",
        true,
        -1,
        0,
        int.MaxValue,
        999_999_999_999,
        1e300,
        new JObject(),
        new JArray(),
        new JArray(1, JValue.CreateNull()),
    ];

    [Fact]
    public void The_game_starts_and_keeps_level_and_coins_whatever_happens_to_the_profile()
    {
        var rounds = int.TryParse(Environment.GetEnvironmentVariable("LOOPLINE_FUZZ"), out var count) ? count : 25;
        using var game = new Installation();
        game.Start().Win();
        game.Host.Step(300);
        game.Host.Get<ItemManager>().Apply(new(TransactionType.Game, new ConsumablePack(GameItems.Coins, 77), "test"));
        var progress = ProgressOf(game.Player);
        game.Quit();
        var sample = game.Files;
        var original = Json.Parse(game.Read(File));

        var failures = new List<string>();
        var kept = 0;
        for (var seed = 0; seed < rounds; seed++)
        {
            var (damaged, change) = Mutate(sample[File], original, new Random(seed));
            game.Files = new(sample) { [File] = damaged };
            try
            {
                kept += Check(game, original, progress) ? 1 : 0;
            }
            catch (Exception ex)
            {
                failures.Add($"Seed {seed}, {change}: {ex.Message[..Math.Min(300, ex.Message.Length)]}");
            }
        }
        output.WriteLine($"{rounds} damaged profiles, {kept} kept aside, {failures.Count} failures");
        Assert.True(failures.Count == 0, string.Join('\n', failures));
    }

    static (int Level, int Wins, int Coins) ProgressOf(Player player) =>
        (
            player.Progression.ActiveLevelID,
            player.Progression.GlobalLevelID,
            player.Host.Get<ItemManager>().CountOf(GameItems.Coins)
        );

    /// <summary>Starts the game on the damaged profile and returns whether the file was kept aside.</summary>
    static bool Check(Installation game, JObject original, (int, int, int) progress)
    {
        var bytes = game.Files[File];
        var damaged = TryParse(game.Read(File));
        var host = game.Launch().Host;
        host.Tolerate("");
        game.Player.WaitForStart();

        // Reporting the damage is expected; an error that repeats afterwards is not.
        host.Lines.Clear();
        host.Step(10);
        Assert.DoesNotContain(host.Lines, line => line.StartsWith("Error"));

        // One valid number in place of another cannot be told from progress.
        if (damaged == null || !HasOtherProgress(damaged, original))
            Assert.Equal(progress, ProgressOf(game.Player));

        var isKept = game.Files.Any(file => file.Key != File && file.Value.SequenceEqual(bytes));
        Assert.True(isKept || damaged != null && !HasUnreadMember(damaged, original), "The file was not kept aside");
        return isKept;
    }

    static bool HasOtherProgress(JObject damaged, JObject original) =>
        original
            .Descendants()
            .OfType<JProperty>()
            .Any(member =>
                ProgressMembers.Contains(member.Name)
                && damaged.SelectToken(member.Path) is { Type: JTokenType.Integer } value
                && !JToken.DeepEquals(value, member.Value)
            );

    /// <summary>Whether a member has a new name, and the game has saved the profile without it.</summary>
    static bool HasUnreadMember(JObject damaged, JObject original)
    {
        var saved = Names(Json.Parse(Persistence.Load(File)!));
        return Names(damaged).Except(Names(original), StringComparer.OrdinalIgnoreCase).Except(saved).Any();

        static IEnumerable<string> Names(JObject document) =>
            document.Descendants().OfType<JProperty>().Select(member => member.Name);
    }

    static JObject? TryParse(string text)
    {
        try
        {
            return Json.Parse(text);
        }
        catch (Exception ex) when (ex is JsonException or InvalidCastException)
        {
            return null;
        }
    }

    static (byte[] Bytes, string Change) Mutate(byte[] sample, JObject original, Random random)
    {
        var bytes = sample.ToArray();
        var at = random.Next(4, bytes.Length);
        var place = Encoding.UTF8.GetString(sample[Math.Max(3, at - 20)..Math.Min(sample.Length, at + 5)]);
        switch (random.Next(10))
        {
            case < 4:
                bytes[at] ^= (byte)(1 << random.Next(8));
                return (bytes, $"byte {bytes[at]} in {place}");
            case 4:
                return (bytes[..at], $"cut in {place}");
            case 5:
                Array.Clear(bytes, at, Math.Min(random.Next(1, 64), bytes.Length - at));
                return (bytes, $"zeros in {place}");
        }

        var document = (JObject)original.DeepClone();
        var token = random.GetItems(document.Descendants().Where(token => token is not JProperty).ToArray(), 1)[0];
        var replacement = random.Next(4) == 0 ? null : random.GetItems(Replacements, 1)[0].DeepClone();
        var change = $"{token.Path} = {replacement?.ToString(Formatting.None) ?? "nothing"}";
        if (replacement == null)
            (token.Parent as JProperty ?? token).Remove();
        else
            token.Replace(replacement);
        return (Encoding.UTF8.GetBytes(document.ToString(Formatting.None)), change);
    }
}
