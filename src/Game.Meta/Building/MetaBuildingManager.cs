using Game.Core;

namespace Game.Meta.Building;

sealed class MetaBuildingManager(IGameStateGateway gateway, IProgressionManager progression) : ICoreRunner
{
    public bool Play(string source)
    {
        var level = new CoreStateParams(new GameParams(progression.ActiveLevelID, source));
        gateway.EnterCore(level, GameplayEntryOptions.AllowInterstitial | GameplayEntryOptions.AllowRedirect).Forget();
        return true;
    }
}
