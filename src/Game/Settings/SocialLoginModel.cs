namespace Game.Settings;

/// <summary>Opens the window in which the player links an account to their saved progress.</summary>
public sealed class SocialLoginModel : WindowModel
{
    /// <param name="source">The screen that opened the window.</param>
    public SocialLoginModel(string source)
    {
        Source = source;
        Layer = UILayer.Overlay;
    }

    public string Source { get; }
}
