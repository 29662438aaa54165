namespace Engine.Graphics;

public readonly record struct TextStyle(float Size, bool IsBold, bool IsQuiet = false)
{
    public static TextStyle Of(TextKind kind) =>
        kind switch
        {
            TextKind.Small => new(30, false, true),
            TextKind.Value => new(44, true),
            TextKind.Heading => new(52, true),
            TextKind.Title => new(76, true),
            _ => new(38, false, true),
        };
}
