using Game.Meta.Building;

namespace Game.Meta.Collections;

/// <summary>The collectible items: a souvenir of each main stage. The GUIDs are stored in saves.</summary>
public static class CollectionItems
{
    public static readonly IReadOnlyList<(string Guid, Stage Stage)> All =
    [
        ("2c6a731579506ebca940d1c2a08991b4", Stage.House),
        ("9a68c8c9ed80c39bb8e10dd421535812", Stage.Cactus),
        ("97e41f008b3c9d0f3a9a438b44a2794d", Stage.Mushroom),
        ("9268aa3f5e94e42614479ab4f1b9bb28", Stage.Apple),
        ("2dcdc12ba23a755afdce81c65a41c3d6", Stage.Boat),
        ("a9753abee51a1273cac89d1076f3a55f", Stage.Cake),
        ("b0b89d9bb0c784bf561b2fd040f06da0", Stage.Tree),
        ("c2bea10a6c0725418d3971c0bd232add", Stage.Taxi),
        ("634fba1e41193cf68ceea9c38f1a1059", Stage.Lighthouse),
        ("dc9bec3bb3212008421d173336ad33d6", Stage.Rabbit),
        ("0435b9e440a39c6ca26163f187241dcd", Stage.Mill),
        ("27b147ad890e862068123d38091a51bc", Stage.Whale),
        ("c84d1c1f122a3a9248532a5ebe58bc9a", Stage.Robot),
        ("c30b14aaea2b9f3a5d4cc1b8511f11d3", Stage.Rainbow),
        ("bd3df2f4733c627043cf9531f0c64663", Stage.Train),
    ];
}
