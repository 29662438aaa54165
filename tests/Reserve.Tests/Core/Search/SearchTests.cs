using Core.Search;

namespace Core.Tests.Search;

public class SearchTests
{
    [Theory]
    [InlineData(".9.|...", "00 01 11 21", "00 10 20 21")]
    [InlineData("...|...", "00 10 20 21", "00 10 20 21")]
    [InlineData("#..|.#.", "00 10 20 21", "00 10 20 21")]
    [InlineData(".#.|.#.", null, null)]
    [InlineData("...|..#", null, null)]
    [InlineData(".", "00", "00")]
    public void Searches_find_the_cheapest_and_the_shortest_path(string rows, string? cheapest, string? shortest)
    {
        var maze = new Maze(rows.Split('|'));
        var (start, goal) = (maze.Cells[0], maze.Cells[^1]);

        Assert.Equal(cheapest, Write(AStar.GetPath(start, goal, maze)));
        Assert.Equal(cheapest, Write(Dijkstra.GetPath(start, goal, maze)));
        Assert.Equal(shortest, Write(BreadthFirstSearch.GetPath(start, goal, maze)));

        static string? Write(List<Maze.Cell>? path) => path == null ? null : string.Join(' ', path);
    }

    [Fact]
    public void On_random_grids_the_searches_agree_on_cost_and_reach()
    {
        var random = new Random(1);
        var solved = 0;
        for (var i = 0; i < 50; i++)
        {
            var maze = new Maze([.. Enumerable.Range(0, 9).Select(_ => random.GetString("....37#", 9))]);
            var (start, goal) = (maze.Cells[0], maze.Cells[^1]);
            var all = Dijkstra.GetPaths(start, maze);
            var cost = Dijkstra.GetPath(all, goal)?.Sum(cell => cell.Cost);

            Assert.Equal(cost, AStar.GetPath(start, goal, maze)?.Sum(cell => cell.Cost));
            Assert.Equal(all.Keys.ToHashSet(), BreadthFirstSearch.GetPaths(start, maze).Keys.ToHashSet());
            solved += cost == null ? 0 : 1;
        }
        Assert.InRange(solved, 20, 49);
    }

    [Fact]
    public void A_negative_cost_is_an_error_instead_of_an_endless_search()
    {
        var maze = new Maze("...");
        maze[1, 0].Cost = -5;

        Assert.Throws<InvalidOperationException>(() => AStar.GetPath(maze[0, 0], maze[2, 0], maze));
        Assert.Throws<InvalidOperationException>(() => Dijkstra.GetPaths(maze[0, 0], maze));
    }
}
