using Kernel.Containers;
using Kernel.Level;
using Kernel.Session;

namespace Kernel.Tests.Session;

/// <summary>Something the player did: a tap on a cell or, without one, a press of the speed button.</summary>
sealed record ReplayInput(int Step, int? Slot = null);

/// <summary>
/// A game as it was played, on a clock of 60 steps a second. A file of this form in the folder Replays is a test:
/// the same inputs lead to the same end.
/// </summary>
/// <param name="Level">The file of the level.</param>
/// <param name="Seed">Of all chance in the game.</param>
/// <param name="End">What <see cref="Describe"/> says at the end.</param>
sealed record Replay(string Level, int Seed, List<ReplayInput> Inputs, string End)
{
    /// <summary>A game without an end is watched for two minutes after the last input.</summary>
    const int Patience = 2 * 60 * 60;

    public static Replay Read(string file) => Json.Deserialize<Replay>(File.ReadAllText(file))!;

    public string ToText() => Json.Serialize(this);

    /// <summary>Does what the player did at this step, counted from the moment when the level was ready.</summary>
    /// <returns>False when there is nothing left to see.</returns>
    public bool Play(int step, LevelModel level, TapHandler taps, GameSpeedManager speed)
    {
        if (level.Locked is LockedValue.Win or LockedValue.LoseHard || step > Inputs[^1].Step + Patience)
            return false;
        foreach (var input in Inputs.Where(input => input.Step == step))
            if (input.Slot is not { } id)
                speed.ChangeSpeed();
            else if (level.TryGetObject<ContainerSlotModel>(id, out var slot))
                taps.Tap(slot, default);
        return true;
    }

    /// <summary>How the level stands, and what is where.</summary>
    public static string Describe(LevelModel level)
    {
        var containers = level.AllContainers.Select(container =>
            $"{container.ID}: {string.Join(' ', container.Slots.Select(ColorIn))}"
        );
        return string.Join(" | ", [$"{level.Locked} after {level.UserInteraction} moves", .. containers]);
    }

    static string ColorIn(ContainerSlotModel slot) => slot.Block?.Color.ToString() ?? "_";
}
