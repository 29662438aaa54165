using Engine.Graphics;

namespace Game.Lives;

/// <summary>Adds a broken heart to an alert that warns of a lost life.</summary>
public sealed class LivesForfeit() : UIModuleInjection(nameof(LivesForfeitIcon), "Content", "icon", int.MaxValue);

sealed class LivesForfeitIcon : UIModule
{
    protected override Element Build() => new LivesForfeitWarning();
}

/// <summary>A broken heart, and the words that a life will be lost.</summary>
sealed class LivesForfeitWarning : Column
{
    public LivesForfeitWarning() =>
        Add([new Picture(IconArt.BrokenHeart, 260), new Label("lives.forfeit", TextKind.Value)]);
}

/// <summary>The reward window's cell for lives.</summary>
sealed class LivesRewardItemView() : RewardCardView(Toy.Pink, 290, rays: true);
