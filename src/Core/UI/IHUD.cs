namespace Core.UI;

/// <summary>What stays on the screen during a whole game state.</summary>
public interface IHUD : IUIComponent;

/// <summary>There is one HUD at a time.</summary>
public interface IHUDManager
{
    Task CreateHUD<T>()
        where T : class, IHUD;

    /// <summary>Visible until every show has been matched by a hide.</summary>
    Task Show();
    Task Hide();

    /// <summary>A visible HUD goes over into the next game state as it is.</summary>
    void RetainForNextState();
    void RemoveHUD();
}
