#!/usr/bin/env python3
"""Writes the grids of the home screen's stages: stages.py content/stages

y points up. The player sees the +z side on the left and the +x side on the right. A layer is about two thirds as
high as a cell is wide.
"""
import json
import math
import sys
from pathlib import Path

BLUE, CYAN, GRASS, GREEN, MAGENTA, ORANGE, PINK, RED, WHITE, YELLOW, GREY = range(11)
BOX, CYLINDER, HEXAGON, TRIANGLE = range(4)
MAX_BLOCKS = 400  # Larger stages are hollow.
STAGES = {}


class Grid(dict):
    """Maps a cell to its color and shape. A coordinate is a number or an inclusive pair."""

    def box(self, x, y, z, color, shape=BOX):
        for cell in cells(x, y, z):
            self[cell] = (color, shape)

    def cut(self, x, y, z):
        for cell in cells(x, y, z):
            self.pop(cell, None)

    def disc(self, y, radius, color, x=0, z=0, shape=BOX):
        for cell in cells((-9, 9), y, (-9, 9)):
            if math.hypot(cell[0] - x, cell[2] - z) <= radius:
                self[cell] = (color, shape)

    def turn(self, y, radii, color, x=0, z=0):
        """Stacks discs from layer y upwards."""
        for i, radius in enumerate(radii):
            self.disc(y + i, radius, color, x, z)

    def paint(self, color, test):
        for cell, (_, shape) in self.items():
            if test(*cell):
                self[cell] = (color, shape)

    def front(self, x, y, color):
        """Colors the foremost blocks on the +z side."""
        for cx, cy, _ in cells(x, y, 0):
            cell = max(c for c in self if c[:2] == (cx, cy))
            self[cell] = (color, self[cell][1])

    def visible(self):
        """Leaves out the blocks that are covered from above and on all four sides."""
        around = [(1, 0, 0), (-1, 0, 0), (0, 0, 1), (0, 0, -1), (0, 1, 0), (1, 1, 1)]
        return {
            (x, y, z): block
            for (x, y, z), block in self.items()
            if any(self.get((x + a, y + b, z + c), (0, None))[1] != BOX for a, b, c in around)
        }


def cells(*axes):
    xs, ys, zs = [range(a[0], a[1] + 1) if isinstance(a, tuple) else [a] for a in axes]
    return [(x, y, z) for x in xs for y in ys for z in zs]


def stage(make):
    STAGES[make.__name__] = make


@stage
def House(g):
    g.box((0, 3), (0, 2), (0, 2), WHITE)
    g.box((0, 3), 3, (0, 2), RED)
    g.box((0, 3), 4, 1, RED, TRIANGLE)
    g.box(0, (4, 5), 0, GREY)
    g.box(1, (0, 1), 2, BLUE)
    g.box(3, 1, 1, CYAN)
    g.box(3, 1, 2, WHITE)
    g.box((0, 3), 0, 3, GRASS)
    g.cut(1, 0, 3)
    g.box(4, 0, (0, 2), GRASS)
    g.box(4, 1, 0, PINK, CYLINDER)


@stage
def Cactus(g):
    g.box((-1, 2), (0, 2), (-1, 2), ORANGE)
    g.box((0, 1), 2, (0, 1), YELLOW)
    g.box((0, 1), (3, 10), (0, 1), GREEN)
    g.box((-2, -1), 5, 1, GRASS)
    g.box(-2, (6, 8), 1, GRASS)
    g.box((2, 3), 6, 0, GRASS)
    g.box(3, (7, 9), 0, GRASS)
    g.box(1, 11, 1, PINK, HEXAGON)
    g.box(-2, 9, 1, PINK, HEXAGON)


@stage
def Mushroom(g):
    g.disc(0, 2.3, GRASS)
    g.box((-1, 1), (1, 5), (-1, 1), WHITE)
    g.turn(6, [3.2, 3.2, 2.3, 1.5], RED)
    g.paint(WHITE, lambda x, y, z: y > 6 and (x * 2 + z * 3 + y) % 5 == 0)


@stage
def Apple(g):
    g.turn(0, [1.5, 2.3, 2.9, 3.2, 3.2, 3.2, 3.2, 2.9, 1.5], RED)
    g.box(0, (9, 11), 0, ORANGE, CYLINDER)
    g.box((1, 2), 11, -1, GRASS)
    g.box((2, 3), 12, -1, GREEN)
    g.front(0, (5, 6), PINK)


@stage
def Boat(g):
    g.box((-4, 4), 0, (-2, 2), CYAN)
    g.box((-3, 2), 1, (-1, 1), RED)
    g.box((-4, 3), 2, (-1, 1), RED)
    g.box((-4, 3), 3, (-1, 1), YELLOW)
    g.box(4, (2, 3), 0, RED)
    g.box(0, (4, 14), 0, ORANGE, CYLINDER)
    for y in range(5, 13):
        g.box((-((14 - y) // 2), -1), y, 0, WHITE if y % 4 else BLUE)
    for y in range(5, 11):
        g.box((1, (12 - y) // 2), y, 0, WHITE)
    g.box(1, 14, 0, RED)


@stage
def Cake(g):
    g.disc(0, 4.2, WHITE)
    g.turn(1, [3.2] * 3, PINK)
    g.disc(2, 3.2, YELLOW)
    g.disc(4, 3.2, WHITE)
    g.turn(5, [2.3] * 2, MAGENTA)
    g.disc(7, 2.3, WHITE)
    for x, z in [(3, 0), (0, 3), (-3, 0), (0, -3), (2, 2)]:
        g.box(x, 5, z, RED, HEXAGON)
    for x, z in [(1, -1), (-1, 1), (-1, -1)]:
        g.box(x, (8, 10), z, CYAN, CYLINDER)
        g.box(x, 11, z, ORANGE, TRIANGLE)


@stage
def Tree(g):
    g.disc(0, 3.2, GRASS)
    g.box((-1, 1), (1, 5), (-1, 1), ORANGE)
    g.turn(6, [2.3, 3.2, 3.7, 3.7, 3.2, 3.2, 2.3, 1.2], GREEN)
    g.paint(GRASS, lambda x, y, z: y - x > 10)
    g.paint(RED, lambda x, y, z: y > 6 and (x * 3 + z * 5 + y * 2) % 13 == 0)


@stage
def Taxi(g):
    g.box((-4, 4), (1, 4), (-2, 2), YELLOW)
    g.box((-3, 1), (5, 6), (-2, 2), CYAN)
    g.box((-3, 1), 7, (-2, 2), YELLOW)
    g.paint(YELLOW, lambda x, y, z: y > 4 and abs(z) == 2 and x % 2 == 1)
    g.paint(GREY, lambda x, y, z: y == 3 and abs(z) == 2 and x % 2 == 0)
    g.box(-1, 8, (-1, 1), WHITE)
    g.box(4, 2, (-1, 1), GREY)
    for z in (-2, 2):
        g.box(4, 3, z, WHITE)
        for x in (-3, 2):
            g.box((x, x + 1), (0, 2), z + z // 2, GREY)


@stage
def Lighthouse(g):
    g.disc(0, 4.5, GRASS)
    g.paint(CYAN, lambda x, y, z: x + z > 3)
    g.disc(1, 2.3, GREY)
    for y in range(2, 14):
        g.box((-1, 1), y, (-1, 1), RED if y // 2 % 2 == 0 else WHITE)
    g.box(0, (2, 3), 1, BLUE)
    g.box(1, 7, 0, CYAN)
    g.box(0, 11, 1, CYAN)
    g.disc(14, 2.3, BLUE)
    g.box((-1, 1), (15, 17), (-1, 1), YELLOW, CYLINDER)
    g.turn(18, [1.5, 1], RED)
    g.box(0, 20, 0, YELLOW, CYLINDER)


@stage
def Rabbit(g):
    g.turn(0, [2.3, 2.9, 2.9, 2.3, 2.3], WHITE)
    g.box((-2, 2), (5, 9), (-1, 2), WHITE)
    for x in (-2, 1):
        g.box((x, x + 1), 0, 3, WHITE)
        g.box((x, x + 1), (10, 15), 0, WHITE)
    for x in (-1, 1):
        g.box(x, (10, 14), 0, PINK)
        g.front(x, 8, GREY)
    g.front(0, 7, PINK)
    g.front((-1, 1), (1, 3), PINK)
    g.box(4, (0, 3), 1, ORANGE, CYLINDER)
    g.box(4, 4, 1, GRASS, HEXAGON)


@stage
def Mill(g):
    g.disc(0, 3.7, GRASS)
    g.turn(1, [2.3] * 6 + [1.5] * 5, ORANGE)
    g.turn(12, [2.3, 1.5, 1, 0], RED)
    g.front(0, (1, 2), BLUE)
    g.box(0, 10, (2, 3), GREY)
    g.box(0, (4, 16), 3, YELLOW)
    g.box((-4, 4), 10, 3, YELLOW)
    g.box(1, (12, 16), 3, WHITE)
    g.box(-1, (4, 8), 3, WHITE)
    g.box((-4, -2), (11, 12), 3, WHITE)
    g.box((2, 4), (8, 9), 3, WHITE)


@stage
def Whale(g):
    g.box((-4, 4), 0, (-3, 3), CYAN)
    g.box((-1, 4), (1, 6), (-2, 2), BLUE)
    g.box((0, 3), 7, (-1, 1), BLUE)
    g.box((-3, -2), (1, 4), (-1, 1), BLUE)
    g.box(-4, (3, 8), 0, BLUE)
    g.box(-4, (8, 9), (-2, 2), BLUE)
    g.cut(-4, 9, 0)
    g.paint(WHITE, lambda x, y, z: y in (1, 2) and x > 0)
    g.box(3, 5, 2, WHITE)
    g.box(3, 4, 2, GREY)
    g.box((0, 1), 2, 3, BLUE)
    g.box(2, (8, 11), 0, CYAN, CYLINDER)
    for x, z in [(1, 0), (3, 0), (2, 1), (2, -1)]:
        g.box(x, 11, z, WHITE, CYLINDER)


@stage
def Robot(g):
    for x in (-2, 1):
        g.box((x, x + 1), 0, (-1, 2), RED)
        g.box((x, x + 1), (1, 3), (-1, 0), GREY)
    g.box((-2, 2), (4, 9), (-1, 1), BLUE)
    g.box((-1, 1), (6, 8), 1, YELLOW)
    g.box(0, 7, 1, RED)
    for x in (-3, 3):
        g.box(x, (5, 9), 0, GREY, CYLINDER)
        g.box(x, 4, 0, RED, HEXAGON)
        g.box(x, 13, 0, ORANGE)
    g.box(0, 10, 0, GREY, CYLINDER)
    g.box((-2, 2), (11, 15), (-1, 1), WHITE)
    g.box((-1, 1), 12, 1, GREY)
    for x in (-1, 1):
        g.box(x, 14, 1, CYAN)
    g.box(0, (16, 17), 0, GREY, CYLINDER)
    g.box(0, 18, 0, RED, HEXAGON)


@stage
def Rainbow(g):
    for x, y, z in cells((-7, 7), (0, 11), (0, 1)):
        band = int(math.hypot(x, y / 1.5) - 2.5 + 1) - 1
        if 0 <= band < 5:
            g.box(x, y + 1, z, [MAGENTA, BLUE, GRASS, YELLOW, RED][band])
    for x in (-5, 5):
        g.turn(0, [2.3, 2.3], WHITE, x, 1)


@stage
def Train(g):
    g.box((-5, 4), 2, (-2, 2), RED)
    g.box((-1, 3), (3, 6), (-1, 1), GREEN)
    g.paint(YELLOW, lambda x, y, z: x == 1 and y > 2)
    g.box((-5, -2), (3, 8), (-2, 2), BLUE)
    g.box((-4, -3), (6, 7), (-2, 2), CYAN)
    g.box((-5, -2), 9, (-2, 2), RED)
    g.box(2, (7, 9), 0, GREY, CYLINDER)
    g.box(2, 10, 0, YELLOW, HEXAGON)
    g.box(1, (11, 12), 0, WHITE, CYLINDER)
    g.box(4, (4, 5), 0, YELLOW)
    g.box(5, 1, (-2, 2), YELLOW)
    for x in (-5, -1, 2):
        for z in (-2, 2):
            g.box((x, x + 1), (0, 1), z, GREY)


@stage
def Strawberry(g):
    g.turn(0, [1, 1.5, 2.3, 2.3, 3.2, 3.2, 3.7, 3.7, 3.7, 3.2], RED)
    g.paint(YELLOW, lambda x, y, z: y % 2 == 1 and (x + z * 2 + y) % 4 == 0)
    g.box((-3, 3), 10, 0, GREEN)
    g.box(0, 10, (-3, 3), GREEN)
    g.disc(10, 1.5, GRASS)
    g.box(0, (11, 13), 0, GREEN, CYLINDER)


@stage
def Diamond(g):
    g.disc(0, 2.3, YELLOW)
    g.turn(1, [0, 1, 1.5, 2.3, 2.9, 3.2, 3.7, 4.3, 4.3, 3.7, 2.9], CYAN)
    g.paint(BLUE, lambda x, y, z: 0 < y < 9 and x > z)
    g.paint(WHITE, lambda x, y, z: y == 11 and x < z or y == 9 and (x + z) % 3 == 0)


@stage
def Snowman(g):
    g.turn(0, [2.3, 3.2, 3.2, 3.2, 3.2, 2.3, 2.3, 2.3], WHITE)
    g.disc(8, 2.3, RED)
    g.turn(9, [2.3] * 4, WHITE)
    g.disc(13, 2.3, GREY)
    g.turn(14, [1.5] * 3, GREY)
    g.disc(14, 1.5, RED)
    g.box(0, 10, (3, 4), ORANGE)
    for side in (-1, 1):
        g.front(side, 11, GREY)
        g.box(3 * side, 6, 0, ORANGE)
        g.box(4 * side, (6, 8), 0, ORANGE)
    for y in (2, 4, 6):
        g.front(0, y, BLUE)


@stage
def Penguin(g):
    g.disc(0, 4.2, CYAN)
    g.turn(1, [2.3] + [2.9] * 6 + [2.3] * 5 + [1.5], GREY)
    g.front((-1, 1), (2, 7), WHITE)
    g.front((-1, 1), (9, 11), WHITE)
    g.disc(8, 2.3, RED)
    g.box(0, 10, 3, ORANGE)
    for side in (-1, 1):
        g.front(side, 11, BLUE)
        g.box(side, 1, 3, ORANGE)
        g.box(3 * side, (4, 7), 0, GREY)


@stage
def Duck(g):
    g.disc(0, 4.5, CYAN)
    g.turn(1, [2.9, 3.2, 3.2, 3.2, 2.3], YELLOW, x=-1)
    g.box(-4, (5, 6), (-1, 1), YELLOW)
    g.box(-5, (6, 7), 0, YELLOW)
    g.turn(6, [1.5, 2.3, 2.3, 2.3, 2.3, 1.5], YELLOW, x=1)
    g.box((4, 5), 8, (-1, 1), ORANGE)
    g.front(2, (9, 10), GREY)
    g.front((-2, 0), 3, ORANGE)


@stage
def Pumpkin(g):
    g.turn(0, [3.2, 4.2, 4.5, 4.5, 4.5, 4.5, 4.5, 4.2, 3.2], ORANGE)
    g.box(0, (9, 11), 0, GREEN, HEXAGON)
    g.box((1, 2), 9, (-1, 0), GRASS)
    g.front((-1, 1), 2, GREY)
    for side in (-1, 1):
        g.front(2 * side, 3, GREY)
        g.front(side, (5, 6), GREY)


@stage
def Crown(g):
    g.turn(0, [4.2, 4.2], WHITE)
    g.turn(2, [4.2] * 3, YELLOW)
    g.turn(4, [3.2, 2.9, 2.3, 1.5], RED)
    for i in range(8):
        x, z = round(3.9 * math.cos(i * math.pi / 4)), round(3.9 * math.sin(i * math.pi / 4))
        g.box(x, (2, 7), z, YELLOW)
        g.box(x, 8, z, WHITE, CYLINDER)
        g.box(x, 3, z, BLUE if i % 2 else GREEN)
    g.box(0, (8, 9), 0, YELLOW, HEXAGON)


@stage
def Ice_Cream(g):
    g.turn(0, [0, 1, 1, 1.5, 1.5, 2.3, 2.3, 2.3], ORANGE)
    g.paint(YELLOW, lambda x, y, z: (x + y + z) % 2 == 0)
    g.turn(8, [3.2, 3.2, 3.2, 2.9], PINK)
    g.turn(12, [2.9, 2.3, 2.3, 1.5], WHITE)
    g.box(0, 16, 0, RED, CYLINDER)
    g.box(0, 17, 0, GREEN, TRIANGLE)


@stage
def Umbrella(g):
    g.disc(0, 4.2, YELLOW)
    g.box(0, (1, 15), 0, ORANGE, CYLINDER)
    g.turn(10, [4.6, 4.2, 3.2, 2.3, 1], RED)
    g.paint(WHITE, lambda x, y, z: 9 < y < 15 and math.sin(3 * math.atan2(z, x) + 0.3) > 0)
    g.box((1, 2), 1, (0, 3), BLUE)
    g.box(-2, 1, 2, PINK, CYLINDER)


@stage
def Fountain(g):
    g.turn(0, [4.6] * 3, WHITE)
    g.disc(2, 3.7, CYAN)
    g.turn(3, [1] * 4, GREY)
    g.turn(7, [1.5, 2.9], WHITE)
    g.disc(8, 1.5, CYAN)
    g.box(0, (9, 14), 0, CYAN, CYLINDER)
    for x, z in [(1, 0), (-1, 0), (0, 1), (0, -1)]:
        g.box(x, 13, z, BLUE, CYLINDER)
        g.box(3 * x, (3, 8), 3 * z, CYAN, CYLINDER)


@stage
def Volcano(g):
    g.disc(0, 5.1, GRASS)
    g.turn(1, [4.5, 4.2, 3.7, 3.2, 3.2, 2.9, 2.3, 2.3, 2.3], GREY)
    g.paint(RED, lambda x, y, z: y == 9 or x == 0 and y > 1 or z == 0 and y > 3 or x == z and y > 6)
    g.disc(9, 1.5, ORANGE)
    g.turn(10, [1, 0, 0, 1], ORANGE)
    g.box(0, (13, 14), 0, YELLOW, HEXAGON)


@stage
def Frog(g):
    g.disc(0, 4.6, GREEN)
    g.box((-2, 2), (1, 7), (-2, 2), GRASS)
    g.box((-3, 3), (5, 7), (-1, 2), GRASS)
    g.front((-1, 1), (1, 3), YELLOW)
    g.front((-1, 1), 5, RED)
    for side in (-1, 1):
        x = tuple(sorted((side, 2 * side)))
        g.front(2 * side, 6, RED)
        g.box(x, (8, 10), 1, GRASS)
        g.box(x, (8, 10), 2, WHITE)
        g.box(side, (8, 9), 2, GREY)
        g.box(3 * side, (1, 3), (-2, 0), GRASS)
        g.box(2 * side, 1, 3, GRASS)


@stage
def Armchair(g):
    g.box((-3, 3), (1, 3), (-2, 2), MAGENTA)
    g.box((-2, 2), 4, (-1, 2), PINK)
    g.box((-3, 3), (4, 10), -2, MAGENTA)
    g.box((-2, 2), 11, -2, MAGENTA)
    g.box((-1, 1), (5, 8), -1, YELLOW)
    for x in (-3, 3):
        g.box(x, (4, 6), (-1, 2), MAGENTA)
        for z in (-2, 2):
            g.box(x, 0, z, ORANGE, CYLINDER)


@stage
def Aerostat(g):
    g.box((-1, 1), (0, 2), (-1, 1), ORANGE)
    for x in (-1, 1):
        for z in (-1, 1):
            g.box(x, (3, 6), z, WHITE, CYLINDER)
    g.turn(7, [1.5, 2.3, 3.2, 3.7, 4.2, 4.2, 4.2, 4.2, 3.7, 3.2, 2.3], RED)
    g.paint(YELLOW, lambda x, y, z: y in (10, 14))
    g.paint(BLUE, lambda x, y, z: y in (11, 12, 13))


@stage
def Bed(g):
    g.box((-4, 4), 1, (-2, 2), ORANGE)
    g.box((-3, 3), (2, 3), (-2, 2), WHITE)
    g.box((-1, 3), (2, 4), (-3, 3), BLUE)
    g.paint(CYAN, lambda x, y, z: y > 1 and x > -2 and (x + z) % 2 == 0)
    g.box(-3, (4, 5), (-1, 1), PINK)
    for x, height in [(-4, 7), (4, 4)]:
        g.box(x, (2, height), (-2, 2), ORANGE)
        for z in (-3, 3):
            g.box(x, (0, height + 1), z, YELLOW, CYLINDER)


def write(folder, name, make):
    grid = Grid()
    make(grid)
    blocks = grid if len(grid) <= MAX_BLOCKS else grid.visible()
    low = [min(cell[axis] for cell in blocks) for axis in range(3)]
    layers = {y for _, y, _ in blocks}
    assert layers == set(range(len(layers))), f"{name} has an empty layer"
    lines = [
        json.dumps(
            {
                "Position": {"x": x - low[0], "y": y, "z": z - low[2]},
                "MetaBuildingFormType": shape,
                "MetaBuildingFormColor": color,
            },
            separators=(",", ":"),
        )
        for (x, y, z), (color, shape) in sorted(blocks.items())
    ]
    (folder / f"{name}.json").write_text('{"elements":[\n' + ",\n".join(lines) + "\n]}\n")
    print(f"{name:12}{len(blocks):4}")


if __name__ == "__main__":
    target = Path(sys.argv[1])
    target.mkdir(exist_ok=True)
    for entry in STAGES.items():
        write(target, *entry)
