using System.Security.Cryptography;
using System.Text;

namespace Game.Identity;

public static class PlayerEvent
{
    /// <summary>Raised when the player's name, avatar or frame has visibly changed.</summary>
    public const string UPDATE = "PlayerEvent.UPDATE";
}

/// <summary>Provides the player's public identity, and names for bots.</summary>
public sealed class PlayerManager(
    IProfileManager profiles,
    ItemManager items,
    EventDispatcher dispatcher,
    NicknameValidator validator,
    NicknameCensor censor,
    NicknameConfig nicknames,
    AvatarConfig avatars,
    FrameConfig frames
) : INicknameProvider
{
    public const string DefaultNickname = "Player";

    /// <summary>The status of an item that the player owns but has not seen.</summary>
    public const PermanentStatus NewStatus = PermanentStatus.Acquired | PermanentStatus.Unobtained;

    const int MaxGeneratedLength = 15;

    /// <summary>The displayed name. Setting it marks the name as chosen.</summary>
    public string Nickname
    {
        get => Profile.Nickname ?? "";
        set
        {
            Profile.Nickname = value;
            Profile.NicknameSet = true;
        }
    }

    public bool NicknameSet => Profile.NicknameSet;

    public bool NicknameRequested
    {
        get => Profile.NicknameRequested;
        set => Profile.NicknameRequested = value;
    }

    public bool NicknameRequired => !NicknameSet && !NicknameRequested;

    public ItemReference? Avatar
    {
        get => Profile.Avatar;
        set => Profile.Avatar = value;
    }

    public ItemReference? Frame
    {
        get => Profile.Frame;
        set => Profile.Frame = value;
    }

    /// <summary>Whether the player has yet to be asked for a name, or owns an unseen avatar or frame.</summary>
    public bool HasNew =>
        NicknameRequired
        || avatars.Items.Concat(frames.Items).Any(item => items.Get<PermanentPack>(item).Status == NewStatus);

    PlayerProfile Profile => profiles.Get<PlayerProfile>();

    /// <summary>Appends six hexadecimal digits that depend on the user id, and cuts the result to 15 characters.</summary>
    public static string BuildNickname(string userID, string nickname)
    {
        var name = nickname + Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(userID)), 0, 3);
        return name[..Math.Min(name.Length, MaxGeneratedLength)];
    }

    public static string GenerateLegacyDefaultNickname(string userID) => BuildNickname(userID, DefaultNickname);

    /// <param name="nickname">The base name; a random one by default.</param>
    public string GenerateNickname(string userID, string? nickname = null) =>
        BuildNickname(userID, string.IsNullOrEmpty(nickname) ? GetRandomNickname() : nickname);

    public string GetRandomNickname() => nicknames.Random() is { Length: > 0 } name ? name : DefaultNickname;

    public List<string> GetNicknames() => nicknames.GetNicknames();

    public bool ValidateNickname(string nickname) => validator.Validate(nickname) && censor.Validate(nickname);

    public void UpdateAvatar(ItemReference itemReference)
    {
        Avatar = itemReference;
        NotifyUpdate();
    }

    /// <param name="vip">Whether to remember the current frame for <see cref="RollbackFrame"/>.</param>
    public void UpdateFrame(ItemReference itemReference, bool vip = false)
    {
        if (vip && itemReference != Profile.PrevFrame)
            Profile.PrevFrame = Frame;
        Frame = itemReference;
        NotifyUpdate();
    }

    public void RollbackFrame()
    {
        if (Profile.PrevFrame.TryLoad() != null)
            Frame = Profile.PrevFrame;
        NotifyUpdate();
    }

    void NotifyUpdate() => dispatcher.Dispatch(new SignalEvent(PlayerEvent.UPDATE));
}
