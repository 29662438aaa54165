using System.Numerics;
using Core.Search;
using Core.Tests.Search;
using Engine.Graphics;

namespace Scenes;

public sealed class MazeTestScene : TestScene
{
    public override string About => "the paths of A*, Dijkstra and breadth-first search; brown ground costs 9";

    public override void Build(DependencyContainer services)
    {
        var maze = new Maze(
            "....#.......",
            ".##.#.####..",
            ".#..9....#..",
            ".#.####..#..",
            "...999......",
            ".#####.###9.",
            ".......#...."
        );
        var (start, goal) = (maze.Cells[0], maze.Cells[^1]);
        var column = new Column
        {
            new Label("A*", TextKind.Heading),
            new MazeView(maze, AStar.GetPath(start, goal, maze)!),
            new Label("Dijkstra", TextKind.Heading),
            new MazeView(maze, Dijkstra.GetPath(start, goal, maze)!),
            new Label("Breadth-first", TextKind.Heading),
            new MazeView(maze, BreadthFirstSearch.GetPath(start, goal, maze)!),
        };
        column.Place = Place.Center();
        services.Get<Canvas>().Add(new Backdrop());
        services.Get<Canvas>().Add(column);
    }

    sealed class MazeView(Maze maze, List<Maze.Cell> path) : Element, IDrawn
    {
        const float Side = 70;

        readonly Vector2[] _points = [.. path.Select(cell => new Vector2(cell.X + 0.5f, cell.Y + 0.5f) * Side)];

        public void Draw(Painter painter)
        {
            foreach (var cell in maze.Cells)
            {
                Color color =
                    cell.Impassable ? new(42, 48, 78)
                    : cell.Cost > 1 ? new(200, 150, 90)
                    : Color.White;
                painter.Fill(new Vector2(cell.X, cell.Y) * Side, new(Side - 3), color);
            }
            painter.Line(_points, 18, new(16, 160, 103));
        }

        protected override Vector2 MeasureContent(float width) =>
            new Vector2(maze.Cells[^1].X + 1, maze.Cells[^1].Y + 1) * Side;
    }
}
