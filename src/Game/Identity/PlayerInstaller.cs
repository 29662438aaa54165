using System.Diagnostics.CodeAnalysis;

namespace Game.Identity;

/// <summary>A catalogue of permanent items that the player can wear.</summary>
public abstract class PlayerItemConfig : AbstractItemConfig, IRewardConfig
{
    static readonly RewardView SpecialCard = new() { Special = true };

    public bool TryGetView(ItemReference reference, [NotNullWhen(true)] out RewardView? view)
    {
        view = Items.Contains(reference) ? SpecialCard : null;
        return view != null;
    }
}

public sealed class AvatarConfig : PlayerItemConfig;

public sealed class FrameConfig : PlayerItemConfig;

abstract class PlayerItemProvider(PlayerItemConfig config) : AbstractItemProvider
{
    public override IEnumerable<ItemReference> Items => config.Items;
    public override IEnumerable<ItemReference> Permanent => Items;
}

sealed class AvatarProvider(AvatarConfig config) : PlayerItemProvider(config);

sealed class FrameProvider(FrameConfig config) : PlayerItemProvider(config);

static class PlayerInstaller
{
    public static void Install(DependencyContainer project)
    {
        var content = project.Get<Content>();
        project.AddItems([.. PlayerItems.Avatars, .. PlayerItems.Frames]);
        project.Bind(content.LoadConfig<AvatarConfig>(), typeof(AvatarConfig), typeof(IRewardConfig));
        project.Bind(content.LoadConfig<FrameConfig>(), typeof(FrameConfig), typeof(IRewardConfig));
        project.Bind(content.LoadConfig<NicknameConfig>());
        project.Bind(
            ContentExtensions.ReadConfig(content.PathOf("configs/Censorship.txt"), text => new NicknameCensor(text))
        );
        project.Bind<NicknameValidator>();
        project.Bind<AvatarProvider>().Eager();
        project.Bind<FrameProvider>().Eager();
        project.Bind<PlayerManager>();
    }
}
