namespace Core.UI;

/// <summary>The canvas of a scene on which a model is shown.</summary>
public enum UILayer
{
    /// <summary>Outside the layers, directly on the scene's pool.</summary>
    None = -1,
    Gameplay = 3,
    UI = 5,

    /// <summary>Above ordinary windows: alerts, the time-out screen, rewards.</summary>
    Overlay = 10,
}
