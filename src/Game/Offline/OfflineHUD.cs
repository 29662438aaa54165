using Engine.Graphics;

namespace Game.Offline;

/// <summary>Puts the HUD on the canvas, until the interface has its own manager.</summary>
public sealed class OfflineHUD(Canvas canvas) : IHUDManager
{
    Element? _hud;

    public Task CreateHUD<T>() where T : class, IHUD
    {
        _hud = (Element)(object)Activator.CreateInstance<T>();
        canvas.Add(_hud);
        InjectionContext.InjectSceneObject(_hud.Object);
        return Task.CompletedTask;
    }

    public Task Show() => Task.CompletedTask;
    public Task Hide() => Task.CompletedTask;
    public void RetainForNextState() { }

    public void RemoveHUD()
    {
        _hud?.Object.Destroy();
        _hud = null;
    }
}
