namespace Game.Runs;

/// <summary>How long the record of a run is kept after its latest step. Any one flag keeps it.</summary>
[Flags]
public enum RunRetention
{
    KeepD7 = 1,
    KeepD14 = 2,
    KeepD30 = 4,
    KeepD180 = 8,

    /// <summary>The newest record is kept for good. An offer that must not return needs this.</summary>
    KeepLast = 16,
}
