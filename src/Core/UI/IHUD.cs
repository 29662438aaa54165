namespace Core.UI;

/// <summary>The interface shown throughout a game state.</summary>
public interface IHUD : IUIComponent;

/// <summary>Creates, shows and hides the single HUD.</summary>
public interface IHUDManager
{
    /// <param name="template">A class derived from <typeparamref name="T"/> to create instead of it.</param>
    Task CreateHUD<T>(string? template = null)
        where T : class, IHUD;

    /// <summary>Shows the HUD until every call has been matched by a call to <see cref="Hide"/>.</summary>
    Task Show();
    Task Hide();

    /// <summary>Keeps a visible HUD unchanged for the next game state.</summary>
    void RetainForNextState();
    void RemoveHUD();
}
