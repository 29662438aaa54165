using Game.Events.Bingo;
using Game.Events.CoinStreak;
using Game.Events.Flasks;
using Game.Events.StepsLimit;
using Game.Events.Winstreak;
using Newtonsoft.Json;
using Xunit;

namespace Game.Events.Tests;

public class DamagedNumberTests
{
    [Theory]
    [InlineData(typeof(WinstreakRecord), "CurrentCheckpoint", 3, -5)]
    [InlineData(typeof(StepsLimitRecord), "VisualLevelIndex", 0, -5)]
    [InlineData(typeof(CheckpointData), "WinCount", 7, 2_000_000_000)]
    [InlineData(typeof(CheckpointData), "WinCount", 1, 0)]
    [InlineData(typeof(FlasksStageRecord), "_index", 0, -5)]
    [InlineData(typeof(BingoRecord), "PresetIndex", -1, -5)]
    [InlineData(typeof(BingoCellRecord), "Index", 3, -5)]
    [InlineData(typeof(StreakMultiplier), "Multiplier", 3, 2_000_000_000)]
    public void A_number_out_of_its_range_is_refused(Type type, string member, int possible, int impossible)
    {
        Assert.NotNull(Read(possible));
        Assert.Contains(member, Assert.Throws<InvalidDataException>(() => Read(impossible)).Message);

        object? Read(int value) =>
            Json.Parse($"{{\"{member}\": {value}}}").ToObject(type, JsonSerializer.Create(Json.SETTINGS));
    }
}
