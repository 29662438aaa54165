using Game.Identity;

namespace Game.Events.LevelModes;

/// <summary>The player's own avatar and frame.</summary>
sealed class PlayerPortrait : Element
{
    [Inject]
    readonly PlayerManager _player = null!;

    readonly AvatarView _avatar;

    public PlayerPortrait(float side)
    {
        FixedSize = new(side);
        Add(_avatar = new(side));
    }

    public void Refresh() => _avatar.Show(_player.Avatar, _player.Frame);
}
