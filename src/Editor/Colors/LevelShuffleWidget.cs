namespace Editor.Colors;

sealed class LevelShuffleWidget : WidgetWindow
{
    const int MaxColors = 10;
    const string Hint = "Cannot be undone, and empties the history";

    public LevelShuffleWidget(ToolRoot root, LevelEditorShuffleController controller)
        : base(root, 300)
    {
        SetTitle("Level Shuffle");
        var limit = Body.AddNumber("Limit Colors", 1);
        limit.Range = (1, MaxColors);
        var type = Body.AddEnum("Type", ShuffleMode.ByContainer);
        var direction = Body.AddEnum("Direction", ShuffleDirection.Random);
        Body.AddSeparator();
        Footer.AddButton("Reset", controller.ResetColors, ButtonStyle.Danger).Hint = Hint;
        Footer
            .AddButton(
                "Shuffle",
                () => controller.Shuffle((ShuffleMode)type.Index, (ShuffleDirection)direction.Index, limit.Value),
                ButtonStyle.Primary
            )
            .Hint = Hint;
    }
}
