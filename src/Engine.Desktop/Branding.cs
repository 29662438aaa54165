using Engine.Graphics;

namespace Engine.Desktop;

/// <summary>What a game's window shows before the game runs.</summary>
/// <param name="Icon">The task bar icon.</param>
/// <param name="ShowSplash">Adds the screen that is shown while the services are created, and returns it.</param>
public sealed record Branding(Recipe Icon, Func<Canvas, ISettings, Element> ShowSplash);
