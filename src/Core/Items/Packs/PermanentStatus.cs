namespace Core.Items;

/// <summary>Whether the player owns an item (acquired) and has seen it (obtained).</summary>
[Flags]
public enum PermanentStatus
{
    Unacquired = 1,
    Acquired = 2,
    Unobtained = 4,
    Obtained = 8,
}
