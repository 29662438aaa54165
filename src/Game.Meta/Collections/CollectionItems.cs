using Game.Meta.Building;

namespace Game.Meta.Collections;

/// <summary>The collectible items: a souvenir of each main stage. Saves and their migration store the GUIDs.</summary>
public static class CollectionItems
{
    public static readonly IReadOnlyList<(string Guid, Stage Stage)> All =
    [
        ("abdd7d8b80f1bac4da9131ae47663458", Stage.House),
        ("3dd40ea0949259949a960e76c588eedb", Stage.Cactus),
        ("b434b667b53a36e4f9fd9a657e047de5", Stage.Mushroom),
        ("e65c1f28f937d184b99b5dd087cf8a20", Stage.Apple),
        ("a4f4a15b12870ec4e8110e2694d0f6ac", Stage.Boat),
        ("368d6da0e219d9f44889ec1da8cfc2ee", Stage.Cake),
        ("587b799f07c685e4189faf4aeb7eb20d", Stage.Tree),
        ("4748340016869c64d8d7f4148559f3b5", Stage.Taxi),
        ("27f3b392a6265f64ba01edc04ee2bb09", Stage.Lighthouse),
        ("8c87300ade038764a9ae29d332c1ccc7", Stage.Rabbit),
        ("047f0a9b9ea41384ca36b04af2a64ab8", Stage.Mill),
        ("debada39cacec8140adf06c571edc518", Stage.Whale),
        ("7b59b39b0d8d68b49912f07380ce42c4", Stage.Robot),
        ("077c0230523478e408f532b5b7b00bf6", Stage.Rainbow),
        ("b9339ab03d59af443a6b398b42b5310a", Stage.Train),
    ];
}
