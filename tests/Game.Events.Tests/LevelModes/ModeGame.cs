using Game.Events.LevelModes;
using Game.Items;
using Game.Tutorials;
using Xunit;

namespace Game.Events.Tests.LevelModes;

/// <summary>Starts the whole game with one level mode.</summary>
static class ModeGame
{
    public const int Level = 70;

    public static EventGame Create<TModel>(Action<DependencyContainer>? install = null) =>
        new(typeof(TModel), $$"""{"Type": "{{typeof(TModel).Name.Replace("Model", "")}}"}""", project =>
        {
            project.Get<TutorialSwitch>().IsEnabled = false;
            QuietGallery.Lift(project);
            install?.Invoke(project);
        });

    /// <summary>Starts at home with the mode active and no window open.</summary>
    public static EventGame Activate(this EventGame game)
    {
        game.StartAtHome(Level);
        game.Host.Clock.Step = 1 / 20.0;
        game.Player.SetCount(GameItems.Coins, 1000);
        game.WaitForWindow();
        game.CloseWindows();
        Assert.True(game.Model!.IsActive);
        return game;
    }

    /// <summary>Enters the level to play, whatever the cooldown.</summary>
    public static void Play(this EventGame game)
    {
        ((DayModeModel)game.Model!).PlayLevel();
        game.Host.WaitForModeLevel();
    }

    /// <summary>Changes a text of the campaign's shipped configuration.</summary>
    public static EventGame Configure(this EventGame game, string campaign, string pattern, string replacement)
    {
        var path = $"{campaign}/{campaign}Config.json";
        var text = File.ReadAllText(Path.Combine(game.Calendar.Folder, path));
        Assert.Matches(pattern, text);
        game.Calendar.Write(path, System.Text.RegularExpressions.Regex.Replace(text, pattern, replacement));
        return game;
    }
}
