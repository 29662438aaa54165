namespace Editor.Document;

/// <summary>A command whose rule is too small for a class of its own.</summary>
sealed class Edit(Action<LevelEdit> apply) : EditCommand
{
    protected override void Apply(LevelEdit edit) => apply(edit);
}
