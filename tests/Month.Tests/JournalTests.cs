/*
 * Feeds `Journal` short histories written in the notation below and compares its complaints with
 * the expected one. The test splits a history into lives at " | " and into entries at ", ", `Line`
 * turns an entry into a journal line, and `StateOf` builds the possessions inside a state. Null as
 * the complaint means that the history must pass without any.
 */
using System.Diagnostics;
using Xunit;

namespace Month.Tests;

/// <summary>
/// Lets a killed game lose or repeat what the player has earned. "4 10 a" stands for level 4, 10 coins and the stored
/// reward "a", "+a" for its payment, "$" for an accepted order and "|" for a kill.
/// </summary>
public class JournalTests
{
    /// <summary>
    /// The first two rows and the seventh show what the time before the kill decides: after 1 s the
    /// next life may begin at an older state, but a state that had 9 s to be saved must not be
    /// gone.
    /// </summary>
    [Theory]
    [InlineData(null, 9, "3 10, 4 10 a, +a, 4 30 | 4 30 | 4 30")]
    [InlineData(null, 1, "3 10, 4 10 a, +a, 4 30 | 4 10 a, +a, 4 30 | 4 30")]
    [InlineData("but the next start loads", 9, "3 10, 4 10 a, +a, 4 30 | 4 10 | 4 10")]
    [InlineData("The reward a@level_win was lost", 9, "3 10, 4 10 a, 4 30 | 4 30 | 4 30")]
    [InlineData("a@level_win Coins was paid twice", 9, "3 10, 4 10 a, +a, 4 30, +a, 4 50 | 4 50 | 4 50")]
    [InlineData("1 levels were won, but 0 were paid", 9, "3 10, 4 10 | 4 10 | 4 10")]
    [InlineData("was not saved in 9", 9, "3 10, 4 10 a | 3 10 | 3 10")]
    [InlineData("1 orders were placed, but 0 were granted", 9, "3 10, $ | 3 10 | 3 10")]
    public void Complains_of_what_is_lost_or_paid_twice(string? complaint, int secondsToKill, string lives)
    {
        List<string> complaints = [];
        var journal = new Journal(complaints.Add);
        // The lines carry the time 0, so `end`, in stopwatch ticks, puts the kill `secondsToKill`
        // seconds after them.
        foreach (var life in lives.Split(" | "))
            journal.Add(life.Split(", ").Select(Line), end: secondsToKill * Stopwatch.Frequency);
        journal.Close();

        if (complaint == null)
            Assert.Empty(complaints);
        else
            Assert.Contains(complaint, string.Concat(complaints));
    }

    /// <summary>
    /// For example, "+a" becomes a payment of "a@level_win Coins", and "4 10 a" a state with level
    /// 4, coins "10" and the stored reward "a@level_win". The same suffix on both sides lets a
    /// payment be matched with its reward.
    /// </summary>
    static string Line(string entry) =>
        entry switch
        {
            "$" => $"{Journal.Order}0 ",
            ['+', .. var reward] => $"{Journal.Payment}0 {reward}@level_win Coins",
            _ => $"{Journal.State}0 {Json.Serialize(StateOf(entry.Split(' ')))}",
        };

    static Possessions StateOf(string[] parts) =>
        new(int.Parse(parts[0]), parts[1], Purchases: 0, [.. parts.Skip(2).Select(reward => $"{reward}@level_win")]);
}
