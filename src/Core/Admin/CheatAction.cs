namespace Core.Admin;

/// <summary>What the panel does after a control was used.</summary>
public enum CheatAction
{
    None = 0,
    Hide = 1,
    Quit = 2,
}
