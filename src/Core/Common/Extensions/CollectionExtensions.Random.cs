using System.Runtime.InteropServices;

namespace Core.Common;

// With a supplied Random, the number and order of draws must never change: leaderboards and shelves are recreated
// from stored seeds.
public static partial class CollectionExtensions
{
    public static T Random<T>(this T[] array) => array[SharedRandom.Range(0, array.Length)];

    public static T Random<T>(this IEnumerable<T> collection) => collection.ToArray().Random();

    public static T? Random<T>(this IEnumerable<T> collection, Random random) => collection.ToList().Random(random);

    public static T? Random<T>(this IReadOnlyList<T>? list) => list.Random(SharedRandom.Source);

    public static T? Random<T>(this IReadOnlyList<T>? list, Random random) =>
        list.IsNullOrEmpty() ? default : list[random.Next(list.Count)];

    /// <summary>Returns a random element and its index.</summary>
    public static T? Random<T>(this IReadOnlyList<T>? list, ref int index)
    {
        index = list.IsNullOrEmpty() ? 0 : SharedRandom.Range(0, list.Count);
        return list.IsNullOrEmpty() ? default : list[index];
    }

    /// <summary>
    /// Returns a random element that is not excluded. Duplicates count once, unless <paramref name="exclude"/> is
    /// null.
    /// </summary>
    public static T? Random<T>(this IReadOnlyList<T>? list, IEnumerable<T>? exclude) =>
        exclude == null || list == null ? list.Random() : list.Except(exclude).ToList().Random();

    public static T? Random<T>(this IReadOnlyList<T>? list, Func<T, float> weight) =>
        list.IsNullOrEmpty() ? default : list.ByWeight(weight, SharedRandom.Range(0, list.Total(weight)));

    public static T? Random<T>(this IReadOnlyList<T>? list, Func<T, float> weight, Random random) =>
        list.IsNullOrEmpty() ? default : list.ByWeight(weight, (float)random.NextDouble() * list.Total(weight));

    /// <summary>Returns a weighted random element. Unlike with lists, a tie goes to the earlier one.</summary>
    public static T? Random<T>(this HashSet<T>? set, Func<T, float> weight)
    {
        if (set.IsNullOrEmpty())
            return default;
        var drawn = SharedRandom.Range(0, set.Total(weight));
        var sum = 0f;
        foreach (var item in set)
        {
            sum += weight(item);
            if (sum >= drawn)
                return item;
        }
        return default;
    }

    public static List<T> Shuffle<T>(this List<T> list) => list.Shuffle(SharedRandom.Source);

    public static List<T> Shuffle<T>(this List<T> list, Random random)
    {
        random.Shuffle(CollectionsMarshal.AsSpan(list));
        return list;
    }

    public static List<T> Shuffle<T>(this List<T> list, int from, int count)
    {
        ShuffleRange(CollectionsMarshal.AsSpan(list), SharedRandom.Source, from, count);
        return list;
    }

    /// <summary>Shuffles the first <paramref name="length"/> elements, or all if it is negative.</summary>
    public static T[] Shuffle<T>(this T[] array, int length = -1) => array.Shuffle(SharedRandom.Source, length);

    public static T[] Shuffle<T>(this T[] array, Random random, int count = -1)
    {
        random.Shuffle(count < 0 ? array : array.AsSpan(0, count));
        return array;
    }

    public static T[] Shuffle<T>(this T[] array, Random random, int from, int count)
    {
        ShuffleRange(array, random, from, count);
        return array;
    }

    // Every draw covers the whole range. Stored seeds depend on this.
    static void ShuffleRange<T>(Span<T> items, Random random, int from, int count)
    {
        for (var i = from; i < from + count - 1; i++)
        {
            var j = random.Next(from, from + count);
            (items[i], items[j]) = (items[j], items[i]);
        }
    }

    static float Total<T>(this IEnumerable<T> items, Func<T, float> weight)
    {
        var total = 0.0;
        foreach (var item in items)
            total += weight(item);
        return (float)total;
    }

    static T ByWeight<T>(this IReadOnlyList<T> list, Func<T, float> weight, float drawn)
    {
        foreach (var item in list)
        {
            var itemWeight = weight(item);
            if (drawn < itemWeight)
                return item;
            drawn -= itemWeight;
        }
        return list[^1];
    }
}
