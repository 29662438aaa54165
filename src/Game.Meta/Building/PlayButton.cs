using Engine.Graphics;

namespace Game.Meta.Building;

public sealed class PlayButton : Button
{
    [Inject]
    void Inject(ICoreRunner runner, IProgressionManager progression)
    {
        Set("meta.play", progression.GlobalLevelID + 1);
        Clicked = () => runner.Play("meta");
    }
}
