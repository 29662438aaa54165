using Kernel.Boosters;
using Kernel.Containers;
using Kernel.Level;
using Kernel.Moves;
using Kernel.Session;

namespace Kernel.Tests.Session;

enum Booster
{
    MoreBelt,
    Storage,
    Wand,
}

/// <summary>One player input: a booster, a tap on a slot or, with neither, a press of the speed button.</summary>
/// <param name="Slot">The id of the tapped slot, or of the container that the wand is used on.</param>
sealed record ReplayInput(int Step, int? Slot = null, Booster? Booster = null)
{
    public bool UseBooster(LevelModel level, IFeatureProcessor processor) =>
        processor.Process(
            Booster switch
            {
                Session.Booster.MoreBelt => new ConveyorSlotHelperModel(
                    new() { HelperParams = new ConveyorSlotHelperParams { Slots = 3 } }
                ),
                Session.Booster.Storage => new StorageHelperModel(),
                _ => new AutoFillHelperModel
                {
                    Container = level.AllContainers.Find(container => container.ID == Slot),
                },
            }
        );
}

/// <summary>
/// A recorded game at 60 steps per second. Every file in the Replays folder is a test that the same inputs lead
/// to the same end.
/// </summary>
/// <param name="Level">The file of the level.</param>
/// <param name="Seed">The seed of the game's random numbers.</param>
/// <param name="End">The result of <see cref="Describe"/> at the end.</param>
sealed record Replay(string Level, int Seed, List<ReplayInput> Inputs, string End)
{
    /// <summary>A game that does not end runs for two minutes after the last input.</summary>
    const int MaxIdleSteps = 2 * 60 * 60;

    public static Replay Read(string file) => Json.Deserialize<Replay>(File.ReadAllText(file))!;

    public string ToText() => Json.Serialize(this);

    /// <summary>Applies the inputs of a step, counted from the moment the level was ready.</summary>
    /// <returns>False when the replay is over.</returns>
    public bool Play(int step, LevelModel level, TapHandler taps, GameSpeedManager speed, IFeatureProcessor processor)
    {
        if (level.Locked is LockedValue.Win or LockedValue.LoseHard || step > Inputs[^1].Step + MaxIdleSteps)
            return false;
        foreach (var input in Inputs.Where(input => input.Step == step))
            if (input.Booster != null)
                input.UseBooster(level, processor);
            else if (input.Slot is not { } id)
                speed.ChangeSpeed();
            else if (level.TryGetObject<IExtractSlot>(id, out var slot))
                taps.Tap(slot, default);
        return true;
    }

    /// <summary>Describes the level's state and the contents of its containers.</summary>
    public static string Describe(LevelModel level)
    {
        var containers = level.AllContainers.Select(container =>
            $"{container.ID}: {string.Join(' ', container.Slots.Select(ColorIn))}"
        );
        return string.Join(" | ", [$"{level.Locked} after {level.UserInteraction} moves", .. containers]);
    }

    static string ColorIn(ContainerSlotModel slot) => slot.Block?.Color.ToString() ?? "_";
}
