using System.Numerics;
using Kernel.Level;

namespace Kernel.Moves;

/// <summary>A cell from which the player takes blocks.</summary>
public interface IExtractSlot : ISlot
{
    /// <summary>Whether the cell holds a block that can be taken.</summary>
    bool CanExtract { get; }

    TapFeedback Feedback => TapFeedback.Container;

    /// <summary>Creates the request that takes the block and its connected equal blocks.</summary>
    ExtractRequest Extract(Vector3 hitPoint);
}

/// <summary>The feedback for a tap on a cell.</summary>
/// <param name="Accepted">Played when blocks move.</param>
/// <param name="Refused">Played when the conveyor has no room.</param>
/// <param name="Invalid">Played when the cell cannot be tapped, or <c>null</c> to ignore such taps.</param>
public sealed record TapFeedback(HapticType Accepted, HapticType Refused, HapticType? Invalid)
{
    public static readonly TapFeedback Container = new(
        HapticType.Selection,
        HapticType.WrongSelection,
        HapticType.WrongImpact
    );
    public static readonly TapFeedback Field = new(
        HapticType.LightImpact,
        HapticType.WrongImpact,
        HapticType.WrongImpact
    );
}
