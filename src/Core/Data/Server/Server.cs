namespace Core.Data;

/// <summary>Keys of <see cref="ServerConfig"/> that several modules use.</summary>
public static class Server
{
    /// <summary>The manifest service.</summary>
    public const string Kestrane = "Kestrane";

    public const string Leaderboard = "Leaderboard";

    /// <summary>Holds what the studio grants to single players.</summary>
    public const string Charger = "Charger";

    /// <summary>The providers of the web store.</summary>
    public const string Aghanim = "Aghanim",
        AppCharge = "AppCharge";
}
