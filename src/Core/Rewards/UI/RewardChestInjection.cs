namespace Core.Rewards;

/// <summary>Puts a chest into the reward window.</summary>
public sealed class RewardChestInjection(ChestKind kind)
    : UIModuleInjection(RewardChestView.TemplateOf(kind), RewardScreen.IconRoot, "chest");
