using Kernel.Boosters;
using Kernel.Containers;
using Kernel.Level;
using Kernel.Moves;
using Kernel.Session;

namespace Kernel.Tests.Session;

/// <summary>What simulated players can do in a level in play.</summary>
static class PossibleInputs
{
    /// <summary>Lists the slots whose blocks a tap takes.</summary>
    /// <param name="misplaced">Whether to leave out the blocks that lie where they belong.</param>
    public static List<IExtractSlot> FindTaps(this LevelModel level, bool misplaced = false) =>
        [
            .. level
                .GetObjects<IExtractSlot>()
                .Where(slot =>
                    slot.CanExtract
                    && (slot.GridContainer is not ContainerModel container || level.IsInPlay(container))
                    && !(misplaced && slot.IsMatch(slot.Block!))
                ),
        ];

    /// <summary>Picks a random booster. Returns <c>null</c> if the game would not accept it now.</summary>
    public static ReplayInput? ChooseBooster(this TestSession session, Random random, int step)
    {
        var level = session.Level;
        var target = level.AllContainers.FindAll(session.Get<GameplayPicker>().IsValidContainer).Random(random);
        return (Booster)random.Next(3) switch
        {
            _ when level.FastMode || level.Locked is not (LockedValue.None or LockedValue.LoseSoft) => null,
            Booster.Wand when target != null => new(step, target.ID, Booster.Wand),
            Booster.MoreBelt when level.AmountSlots < 20 && !session.Graph.IsLocked(session.Motor) => new(
                step,
                null,
                Booster.MoreBelt
            ),
            Booster.Storage when level.Locked == LockedValue.None => new(step, null, Booster.Storage),
            _ => null,
        };
    }
}
