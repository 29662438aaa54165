using System.Collections;

namespace Core.UI;

/// <summary>
/// Adapts a grid to its number of elements. The first matching rule applies.
/// <code>
/// grid.Object.Add(new GridLayoutModificationController(otherwise: grid => grid.Columns = 4)
/// {
///     { count => count &lt;= 3, grid => grid.Cell = new(280) },
/// });
/// </code>
/// </summary>
public sealed class GridLayoutModificationController(Action<Grid>? otherwise = null) : Component, IEnumerable
{
    readonly List<(Func<int, bool> Holds, Action<Grid> Modify)> _modifications = [];

    public void Add(Func<int, bool> holds, Action<Grid> modify) => _modifications.Add((holds, modify));

    public void Apply(int elementCount) =>
        (_modifications.Find(rule => rule.Holds(elementCount)).Modify ?? otherwise)?.Invoke(Object.Get<Grid>()!);

    IEnumerator IEnumerable.GetEnumerator() => _modifications.GetEnumerator();
}
