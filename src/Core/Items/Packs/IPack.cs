using System.Diagnostics.CodeAnalysis;

namespace Core.Items;

/// <summary>A quantity of one item. Positive quantities are granted, negative ones are spent.</summary>
public interface IPack
{
    ItemReference Reference { get; }

    /// <summary>Whether applying the pack changes nothing.</summary>
    bool Empty { get; }

    /// <summary>Adds two packs into a new one. Returns <c>false</c> if their kinds or items differ.</summary>
    bool Merge(IPack? pack, [NotNullWhen(true)] out IPack? result);

    IPack Clone();
}
