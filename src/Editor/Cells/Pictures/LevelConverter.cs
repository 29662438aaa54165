using System.Globalization;
using Newtonsoft.Json.Linq;

namespace Editor.Cells;

/// <summary>Turns a source picture, a JSON list of colored cells, into a picture box.</summary>
static class LevelConverter
{
    /// <summary>A conveyor without a picture, relative to the content folder.</summary>
    public const string EMPTY_LEVEL = "editor/PictureBoxLevel_Empty.json";

    /// <summary>The game's color for each color of a source.</summary>
    static readonly int[] ColorMap = [15, 6, 0, 12, 8, 3, 11, 20, 2, 10, 1, 18, 4, 19, 5, 17, 9, 13, 7, 14, 16];

    /// <summary>One cell, with the game's colors.</summary>
    readonly record struct LayoutItem(Vector2Int Position, int Color, int BlockColor);

    public static LevelData ReadEmptyLevel(Content content)
    {
        if (!File.Exists(content.PathOf(EMPTY_LEVEL)))
            throw new FileNotFoundException($"Failed to load EMPTY_LEVEL via Assets: {EMPTY_LEVEL}");
        try
        {
            return LevelData.Parse(File.ReadAllText(content.PathOf(EMPTY_LEVEL)));
        }
        catch (InvalidDataException ex)
        {
            throw new InvalidDataException($"Failed to deserialize EMPTY_LEVEL loaded via Assets: {EMPTY_LEVEL}", ex);
        }
    }

    /// <summary>Adds a picture box that is centered on the origin.</summary>
    /// <exception cref="InvalidDataException">The source is malformed. The level is then unchanged.</exception>
    public static void AppendToLevel(string sourceJson, LevelData level, bool createBlocks)
    {
        var layout = ReadLayout(sourceJson);
        var center = new Vector2Int(Middle(static item => item.Position.X), Middle(static item => item.Position.Y));
        var box = new PictureBoxData { ID = level.GetNextInstanceId() };
        level.PictureBoxes.Add(box);
        foreach (var item in layout)
        {
            var slot = new PictureSlotData
            {
                ID = level.GetNextInstanceId(),
                OwnerId = box.ID,
                Coord = item.Position - center,
                Color = item.Color,
            };
            level.PictureSlots.Add(slot);
            if (createBlocks)
                level.BlockColors.Add(
                    new()
                    {
                        ID = level.GetNextInstanceId(),
                        OwnerID = slot.ID,
                        Color = item.BlockColor,
                    }
                );
        }

        int Middle(Func<LayoutItem, int> axis) =>
            layout.Count == 0 ? 0 : (int)Math.Round(((double)layout.Min(axis) + layout.Max(axis)) / 2);
    }

    static List<LayoutItem> ReadLayout(string sourceJson)
    {
        if (
            LevelServerData.Parse<JToken>(sourceJson) is not JObject source
            || (source["data"] as JObject)?["Layout"] is not JArray cells
        )
            throw new InvalidDataException("Input level does not contain the data.Layout array.");
        var taken = new HashSet<Vector2Int>();
        var layout = new List<LayoutItem>();
        foreach (var token in cells)
        {
            var cell = token as JObject ?? throw new InvalidDataException("A layout item is not an object.");
            var position = ParseGridPosition(cell["Position"]?.ToString() ?? "0;0");
            if (!taken.Add(position))
                throw new InvalidDataException($"Two layout items have the Position {position.X};{position.Y}.");
            layout.Add(new(position, ConvertColor(cell["Color"]), ConvertColor(cell["BlockType"])));
        }
        return layout;
    }

    static Vector2Int ParseGridPosition(string text)
    {
        if (text == "")
            throw new InvalidDataException("Layout item Position is empty.");
        if (text.Split(';') is not [var left, var right])
            throw new InvalidDataException($"Invalid Position format: {text}");
        return
            int.TryParse(left, CultureInfo.InvariantCulture, out var x)
            && int.TryParse(right, CultureInfo.InvariantCulture, out var y)
            ? new(x, y)
            : throw new InvalidDataException($"Invalid Position coordinates: {text}");
    }

    static int ConvertColor(JToken? value) =>
        int.TryParse(value?.ToString() ?? "0", CultureInfo.InvariantCulture, out var index)
        && index >= 0
        && index < ColorMap.Length
            ? ColorMap[index]
            : throw new InvalidDataException($"Invalid BlockType index: {value}");
}
