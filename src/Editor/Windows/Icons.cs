using static Editor.Windows.ToolArt;

namespace Editor.Windows;

/// <summary>The line signs of the editor's buttons.</summary>
static class Icons
{
    public static readonly Sprite Menu = Sign("M4 7H20M4 12H20M4 17H20"),
        New = Sign("M6 3H14L19 8V21H6ZM12.5 11V17M9.5 14H15.5"),
        Open = Sign("M3 5H10L12 8H21V19H3Z"),
        Update = Sign("M19 10A7.5 7.5 0 1 0 18.5 15.5M19.5 4.5V10H14"),
        Save = Sign("M4 4H17L20 7V20H4ZM8 4V9H15V4M8 20V14H16V20"),
        Undo = Sign("M9 5L4 10L9 15M4 10H14A5 5 0 0 1 14 20H11"),
        Redo = Sign("M15 5L20 10L15 15M20 10H10A5 5 0 0 0 10 20H13"),
        Spline = Sign(
            "M8 5H16A6 6 0 0 1 22 11V13A6 6 0 0 1 16 19H8A6 6 0 0 1 2 13V11A6 6 0 0 1 8 5ZM9 10H15A2 2 0 0 1 15 14H9A2 2 0 0 1 9 10Z"
        ),
        Resize = Sign("M4 10V4H10M20 14V20H14M4 4L20 20"),
        Paint = Sign("M10 3L18 11L11 18L3 11L9 5M3 11H18M20 16Q23 21 20 21Q17 21 20 16"),
        Brush = Sign("M20 3L11 12L13 14L21 4ZM10 14Q6 14 6 17Q6 19 3 20Q12 22 12 16"),
        Blocks = Sign("M4 4H20V20H4ZM12 4V20M4 12H20"),
        Rope = Sign(
            "M3 18A2.5 2.5 0 1 0 8 18A2.5 2.5 0 1 0 3 18M16 6A2.5 2.5 0 1 0 21 6A2.5 2.5 0 1 0 16 6M7 16Q8 11 12 12T17 8"
        ),
        Curtain = Sign("M2 4H22M4 4V20H8Q8 14 6 13Q11 10 11 4M20 4V20H16Q16 14 18 13Q13 10 13 4"),
        PixelPicture = Sign("M3 4H21V20H3ZM3 17L9 11L14 16L17 13L21 17M16 8.5V8.7"),
        Camera = Sign("M3 8H15V18H3ZM15 12L21 9V17L15 14"),
        Play = Sign("M8 5L19 12L8 19Z"),
        Show = Sign("M2 12Q12 1 22 12Q12 23 2 12ZM10 12A2 2 0 1 0 14 12A2 2 0 1 0 10 12"),
        ShowOff = Sign("M2 12Q12 1 22 12Q12 23 2 12ZM5 20L19 4"),
        ArrowDown = Sign("M7 10L12 15L17 10"),
        ArrowUp = Sign("M7 14L12 9L17 14"),
        ArrowLeft = Sign("M14 7L9 12L14 17"),
        ArrowRight = Sign("M10 7L15 12L10 17"),
        Cross = Sign("M7 7L17 17M17 7L7 17"),
        Check = Sign("M6 12.5L10.5 17L18 8"),
        Dot = Sign("M10 12A2 2 0 1 0 14 12A2 2 0 1 0 10 12M11.5 12H12.5"),
        Plus = Sign("M12 6V18M6 12H18"),
        Minus = Sign("M6 12H18"),
        Edit = Sign("M4 20L5 15L16 4L20 8L9 19ZM14 6L18 10"),
        Remove = Sign("M4 7H20M9 7V4H15V7M6 7L7 20H17L18 7M10 11V16M14 11V16"),
        Eraser = Sign("M8 20L3 15L14 4L21 11L12 20ZM8 10L15 17M12 20H21"),
        Publish = Sign("M12 16V4M7 9L12 4L17 9M4 15V20H20V15"),
        Unlock = Sign("M5 11H19V20H5ZM8 11V7A4 4 0 0 1 15.5 5.5"),
        Exit = Sign("M10 4H4V20H10M9 12H21M17 8L21 12L17 16"),
        Shuffle = Sign("M3 7H7L15 17H21M3 17H7L15 7H21M18 4L21 7L18 10M18 14L21 17L18 20"),
        Bricks = Sign("M3 5H21V19H3ZM3 12H21M9 5V12M15 12V19"),
        Stop = Sign("M7 7H17V17H7Z"),
        Pause = Sign("M9 6V18M15 6V18"),
        Marker = Sign("M12 21L6.5 13A6.5 6.5 0 1 1 17.5 13ZM11.8 9.5H12.2"),
        RemoveBox = Sign("M4 4H20V20H4ZM9 9L15 15M15 9L9 15"),
        AutoFix = Sign("M4 20L14 10M17 3V9M14 6H20M8 4V7M6.5 5.5H9.5M19 14V17M17.5 15.5H20.5"),
        Settings = Sign("M3 6H21M3 12H21M3 18H21M8 4V8M16 10V14M10 16V20"),
        SaveAs = Sign("M10 20H4V4H17L20 7V9M8 4V9H15V4M14 21L14.5 18L20 12.5L22 14.5L16.5 20Z"),
        List = Sign("M9 6H21M9 12H21M9 18H21M4 6H5M4 12H5M4 18H5"),
        Rotate = Sign("M4 12H13V21H4ZM10 4Q19 4 19 13M16 10L19 13L22 10"),
        Flip = Sign("M3 12H21M7 8H17L12 3ZM7 16H17L12 21Z"),
        Mirror = Sign("M12 3V21M8 7V17L3 12ZM16 7V17L21 12Z"),
        Grid = Sign("M3 9H21M3 15H21M9 3V21M15 3V21"),
        Shop = Sign("M2 4H5L8 15H18L21 7H6M9 19.5H9.4M17 19.5H17.4"),
        SelectAll = Sign("M4 8V4H8M16 4H20V8M20 16V20H16M8 20H4V16M9 9H15V15H9Z"),
        SelectRect = Sign("M4 7V4H7M17 4H20V7M20 17V20H17M7 20H4V17M11 4H13M11 20H13M4 11V13M20 11V13"),
        SelectCircle = Sign("M8 5A8 8 0 0 1 16 5M19 8A8 8 0 0 1 19 16M16 19A8 8 0 0 1 8 19M5 16A8 8 0 0 1 5 8"),
        Loop = Sign("M4 11V7H20M17 4L20 7L17 10M20 13V17H4M7 14L4 17L7 20"),
        LoopOff = Sign("M12 7H20M17 4L20 7L17 10M12 17H4M7 14L4 17L7 20M4 4L20 20"),
        Cube = Sign("M5 5H19V19H5Z"),
        Circle = Sign("M4.5 12A7.5 7.5 0 1 0 19.5 12A7.5 7.5 0 1 0 4.5 12"),
        Triangle = Sign("M12 5L20 19H4Z");
}
