/*
 * Checks the campaign calendar: when runs are open, which rows are rejected, and which runs and
 * files a started game offers. The first tests call CalendarRow and Calendar directly, the later
 * ones start a CampaignGame on a test device.
 */
using Game.Services.BuiltIn;
using Game.Services.Tests.Campaigns;
using Xunit;

namespace Game.Services.Tests.BuiltIn;

public class CalendarTests
{
    /// <summary>
    /// Run n opens on day 1 + 14n and closes 4 + 14 days later, the end excluded. On day 15 A-0 and
    /// A-1 overlap; on day 19 A-0 is gone.
    /// </summary>
    [Theory]
    [InlineData(0.9, "")]
    [InlineData(1, "A-0")]
    [InlineData(15, "A-0 A-1")]
    [InlineData(19, "A-1")]
    [InlineData(1401, "A-99 A-100")]
    public void A_run_is_open_from_its_start_until_two_weeks_after_its_main_phase(double day, string runs)
    {
        var row = new CalendarRow("A", null, Start: 1, Every: 14, Days: 4, Hidden: false);
        Assert.Equal(runs, string.Join(' ', row.GetRuns(0, (long)(day * TimeMachine.DAY_IN_S)).Select(run => run.ID)));
    }

    [Theory]
    [InlineData("""{"Type": "A", "Every": 0, "Days": 1}""")]
    [InlineData("""{"Type": "A", "Every": 7}""")]
    [InlineData("""{"Type": "A"}, {"Type": "B", "Content": "A"}""")]
    [InlineData("""{"Content": "A"}""")]
    public void Invalid_rows_are_rejected(string rows) =>
        Assert.Throws<InvalidDataException>(() =>
            Calendar.Parse($$"""{"Epoch": "2024-01-01T08:00:00Z", "Campaigns": [{{rows}}]}""")
        );

    [Fact]
    public void A_run_that_the_player_missed_is_not_listed()
    {
        using var game = new CampaignGame();
        // The clock has to move before the start, so that the run passes without the player.
        game.Device.Clock.UtcNow = game.Device.Clock.UtcNow.AddDays(3);
        Assert.Empty(game.Start().Kestrane.Manifest.LoadableCampaigns!);
    }

    /// <summary>
    /// An encoded "../" must not lead out of the content, even to a file that exists, and a bare
    /// folder is no file.
    /// </summary>
    [Theory]
    [InlineData("Spring/TestEventConfig.json", 200)]
    [InlineData("Spring/..%2F..%2FCalendar.json", 404)]
    [InlineData("..%2Fcampaigns/catalog.json", 404)]
    [InlineData("Spring", 404)]
    public void The_content_service_serves_only_cataloged_files(string path, int code)
    {
        using var game = new CampaignGame().Start();
        Assert.Equal(
            code,
            game.Host.Get<ContentService>().Answer(new("GET", new(ContentService.ADDRESS + path), "")).Code
        );
    }
}
