namespace Core.Data;

public static class ProfileEventSignal
{
    /// <summary>Raised when the profile has been loaded.</summary>
    public const string LOADED = "ProfileEventSignal.LOADED";
}
