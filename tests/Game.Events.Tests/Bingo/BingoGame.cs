using Game.Events.Bingo;
using Game.Quests;
using Newtonsoft.Json.Linq;

namespace Game.Events.Tests.Bingo;

/// <summary>What the tests of Bingo do with the game.</summary>
static class BingoGame
{
    public const int Level = 56,
        Prize = 400;

    public const string Row = """{"Type": "Bingo", "Start": 0, "Every": 14, "Days": 5}""";

    const string ConfigFile = "Bingo/BingoConfig.json";

    public static EventGame Create() => new(typeof(BingoModel), Row);

    extension(EventGame game)
    {
        public BingoModel Bingo => (BingoModel)game.Model!;

        /// <summary>Starts a run at home and closes its windows.</summary>
        public EventGame Begin()
        {
            game.StartAtHome(Level).CloseWindows();
            return game;
        }

        /// <summary>Edits the shipped configuration for the next start.</summary>
        public EventGame Edit(Action<JObject> edit)
        {
            var root = (JObject)Json.Parse(File.ReadAllText(Path.Combine(game.Calendar.Folder, ConfigFile)));
            edit((JObject)root["BingoConfig"]!);
            game.Calendar.Write(ConfigFile, root.ToString());
            return game;
        }

        /// <summary>Replaces the presets by one whose first cells are given. The others never finish.</summary>
        public EventGame WithCells(int size, params string[] cells) =>
            game.Edit(config =>
            {
                var all = Enumerable
                    .Range(0, size * size)
                    .Select(i => cells.ElementAtOrDefault(i) ?? """{"Quest": "wins", "Target": 999}""");
                config["Presets"] = Json.Deserialize<JArray>(
                    $$"""[{"BoardSize": {{size}}, "Cells": [{{string.Join(',', all)}}]}]"""
                );
            });

        public void Finish(params int[] cells) =>
            Array.ForEach(cells, cell => game.Bingo.SetProgress(game.Bingo.Cells[cell], int.MaxValue));

        public void ReportWin() => game.Host.Get<IQuestTaskDispatcher>().DispatchLevelWin(DailyQuestLevelType.Saga, 0);

        public void Grant(IPack pack) => game.Host.Get<ItemManager>().Apply(new(TransactionType.Game, pack, "test"));

        /// <summary>Opens the card without the rules, and returns when it begins to play.</summary>
        public BingoMainWindow OpenCard()
        {
            game.Host.Get<IProfileManager>().Get<StorageProfile>().Set("BINGO_INFO_SHOWN", true);
            var window = game.Bingo.Show("widget");
            game.Host.Until(() => window.ShowCompletion.Succeeded);
            return game.Host.Find<BingoMainWindow>();
        }

        /// <summary>Selects a cell, which scrolls to its task, and presses the button that opens it.</summary>
        public void PressUnlock(int cell)
        {
            game.Host.Until(() => !game.Host.Find<BingoMainWindow>().IsInAnimation);
            game.Host.Click(game.Host.Find<BingoBoardView>().Cells[cell]);
            game.Host.Step(45);
            var item = game.Host.Find<BingoQuestItemView>(item => item.IsSelected);
            game.Host.Click(
                game.Host.Find<Engine.Graphics.Button>(button =>
                    button.Object.FindInParents<BingoQuestItemView>() == item
                )
            );
        }
    }
}
