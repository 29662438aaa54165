using Engine.Graphics;

namespace Game.Core.UI;

static class DifficultyLook
{
    /// <summary>Returns the color of the plate that carries a level's number.</summary>
    public static Tone ToneOf(Difficulty difficulty) =>
        difficulty switch
        {
            Difficulty.Normal => Theme.Brand,
            Difficulty.Bonus => Theme.Gold,
            _ => Theme.Stop,
        };
}
