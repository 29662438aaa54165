using System.Numerics;

namespace Core.UI;

public sealed class TextNoticeModel(LocalizationText text, string? template = null) : NoticeModel(template)
{
    public LocalizationText Text => text;

    /// <summary>The resting position, relative to the center of the screen.</summary>
    public Vector2 Position { get; set; }
    public float DurationIn { get; set; } = 2;
    public float DurationOut { get; set; } = 1;
}
