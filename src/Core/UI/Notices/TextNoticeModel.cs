using System.Numerics;

namespace Core.UI;

public sealed class TextNoticeModel : NoticeModel
{
    public TextNoticeModel(LocalizationText text, string? template = null)
        : base(template)
    {
        Text = text;
        // It may answer a click in a window of that layer.
        Layer = UILayer.Overlay;
    }

    public LocalizationText Text { get; }

    /// <summary>The resting position, relative to the center of the screen.</summary>
    public Vector2 Position { get; set; }
    public float DurationIn { get; set; } = 2;
    public float DurationOut { get; set; } = 1;
}
