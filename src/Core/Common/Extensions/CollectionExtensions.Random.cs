using System.Runtime.InteropServices;

namespace Core.Common;

/// <summary>
/// Chance over collections. With a <see cref="System.Random"/> of one's own the number and order of draws never changes: leaderboards
/// and shelves are made anew from a stored seed.
/// </summary>
public static partial class CollectionExtensions
{
    public static T Random<T>(this T[] array) => array[Chance.Range(0, array.Length)];

    public static T Random<T>(this IEnumerable<T> collection) => collection.ToArray().Random();

    public static T? Random<T>(this IEnumerable<T> collection, Random random) => collection.ToList().Random(random);

    public static T? Random<T>(this IReadOnlyList<T>? list) => list.Random(Chance.Source);

    public static T? Random<T>(this IReadOnlyList<T>? list, Random random) =>
        list.IsNullOrEmpty() ? default : list[random.Next(list.Count)];

    /// <summary>Tells which one it was.</summary>
    public static T? Random<T>(this IReadOnlyList<T>? list, ref int index)
    {
        index = list.IsNullOrEmpty() ? 0 : Chance.Range(0, list.Count);
        return list.IsNullOrEmpty() ? default : list[index];
    }

    /// <summary>
    /// Each different element is as likely as the others, however often it occurs. Without a list to exclude, each place is.
    /// </summary>
    public static T? Random<T>(this IReadOnlyList<T>? list, IEnumerable<T>? exclude) =>
        exclude == null || list == null ? list.Random() : list.Except(exclude).ToList().Random();

    public static T? Random<T>(this IReadOnlyList<T>? list, Func<T, float> weight) =>
        list.IsNullOrEmpty() ? default : list.ByWeight(weight, Chance.Range(0, list.Total(weight)));

    public static T? Random<T>(this IReadOnlyList<T>? list, Func<T, float> weight, Random random) =>
        list.IsNullOrEmpty() ? default : list.ByWeight(weight, (float)random.NextDouble() * list.Total(weight));

    /// <summary>Unlike in a list, a draw on the border goes to the earlier element.</summary>
    public static T? Random<T>(this HashSet<T>? set, Func<T, float> weight)
    {
        if (set.IsNullOrEmpty())
            return default;
        var drawn = Chance.Range(0, set.Total(weight));
        var sum = 0f;
        foreach (var item in set)
            if ((sum += weight(item)) >= drawn)
                return item;
        return default;
    }

    public static List<T> Shuffle<T>(this List<T> list) => list.Shuffle(Chance.Source);

    public static List<T> Shuffle<T>(this List<T> list, Random random)
    {
        random.Shuffle(CollectionsMarshal.AsSpan(list));
        return list;
    }

    public static List<T> Shuffle<T>(this List<T> list, int from, int count)
    {
        ShuffleRange(CollectionsMarshal.AsSpan(list), Chance.Source, from, count);
        return list;
    }

    /// <summary>Only the first <paramref name="length"/> elements; negative means all.</summary>
    public static T[] Shuffle<T>(this T[] array, int length = -1) => array.Shuffle(Chance.Source, length);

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

    /// <summary>Every draw goes over the whole range: stored seeds count on it.</summary>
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
            var its = weight(item);
            if (drawn < its)
                return item;
            drawn -= its;
        }
        return list[^1];
    }
}
