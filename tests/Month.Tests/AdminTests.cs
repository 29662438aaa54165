/*
 * Prepares one save by skipping to level 90, then presses the buttons of the admin panel on
 * several days after it. The outer loop starts the game on a given day and collects headers not
 * yet in `done`, and `Work` opens that tab in a fresh start and executes its buttons one by one.
 * `Sections` reads the container of the running game, so a start has to come before it.
 */
using Engine.Testing;
using Game.Services.Admin;
using Game.Testing;
using Xunit;

namespace Month.Tests;

/// <summary>Works the admin panel of the shipped game, with all that the calendar brings in two weeks.</summary>
public class AdminTests
{
    /// <summary>The sections whose buttons raise errors or end the game on purpose.</summary>
    static readonly string[] Destructive = ["Debug"];

    [Fact]
    public void Every_section_opens_and_every_button_can_be_pressed()
    {
        using var game = new Installation();
        game.Start().SkipTo(90);
        game.Quit();
        var (prepared, start) = (game.Files, game.Device.Clock.UtcNow);
        var done = Destructive.ToHashSet();
        for (var day = 0; day < 14; day += 3)
        {
            Start(day);
            // `done.Add` is true just once per header, so a section is worked on the first day
            // that offers it. `ToList` finishes the query before the body restarts the game under
            // it.
            foreach (var header in Sections().Select(section => section.Header).Where(done.Add).ToList())
            {
                Start(day);
                Work(game.Host, header);
            }
        }
        Assert.Contains("DailyQuest", done);

        void Start(int day)
        {
            // Going back to the prepared files keeps one section's cheats out of the next.
            game.Files = prepared;
            game.Device.Clock.UtcNow = start.AddDays(day);
            game.Start().Host.Step(30);
        }
    }

    static void Work(HeadlessHost host, string header)
    {
        host.Get<AdminPanel>().Show();
        host.Find<AdminButton>(tab => tab.Key == header.TrimStart('!')).Press();
        host.Step(2);
        // The buttons are looked up anew on each pass, because the last press may have changed the
        // sections or the container. An index past the end gives null and ends the loop.
        for (var i = 0; ButtonsOf(header).ElementAtOrDefault(i) is { } button; i++)
        {
            button.Execute(null);
            host.Get<AdminPanel>().Hide();
            host.Step(30);
            host.Press(Key.Escape);
            host.Step(30);
            host.Until(() => !host.Get<IGameStateManager>().IsSwitching);
            Assert.False(host.Lines.Exists(IsError), $"{header}, {button.Label}: {host.Lines.Find(IsError)}");
        }
    }

    static IEnumerable<CheatList> Sections() =>
        InjectionContext.Instance.Container!.All<ICheatProvider>().SelectMany(provider => provider.Cheats);

    static IEnumerable<CheatItem.Button> ButtonsOf(string header) =>
        Sections()
            .Where(section => section.Header == header)
            .SelectMany(section => section.Cheats)
            .SelectMany(ButtonsIn);

    static bool IsError(string line) => line.StartsWith(nameof(LogLevel.Error));

    static IEnumerable<CheatItem.Button> ButtonsIn(CheatItem item) =>
        item switch
        {
            CheatItem.Button button => [button],
            CheatItem.Group group => group.Cheats.SelectMany(ButtonsIn),
            CheatItem.Container container => container.Cheats.SelectMany(ButtonsIn),
            _ => [],
        };
}
