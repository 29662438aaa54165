using System.Numerics;
using Kernel.Processes;

namespace Kernel.Level;

/// <summary>A request that counts as a move of the player.</summary>
public interface ICountableModel : ILevelObject
{
    /// <summary>Where the player tapped, in the level's space.</summary>
    Vector3 HitPoint { get; }
}

/// <summary>The player has made a move; whether it ended the level is not yet known.</summary>
public sealed class GameMoveEvent(ICountableModel model) : Event(USED)
{
    public const string USED = "GameMoveEvent.USED";

    public ICountableModel Model => model;
}

/// <summary>Turns the red frame round the screen on or off. It shows while any marker is on.</summary>
public sealed class RedFrameEvent(string type, string? marker = null) : Event(type)
{
    public const string ACTIVATE = "RedFrameEvent.ACTIVATE";
    public const string DEACTIVATE = "RedFrameEvent.DEACTIVATE";

    /// <summary>For all markers at once.</summary>
    public const string RESET = "RedFrameEvent.RESET";

    /// <summary>Who raises the alarm.</summary>
    public string? Marker => marker;
}
