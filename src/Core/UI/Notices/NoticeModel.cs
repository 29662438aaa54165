using System.Numerics;

namespace Core.UI;

/// <summary>A short message that disappears by itself and does not block input.</summary>
public abstract class NoticeModel(string? template = null) : UIModel(template);

public abstract class Notice<TModel> : UIComponent<TModel>
    where TModel : NoticeModel;

public sealed class TextNoticeModel(LocalizationText text, string? template = null) : NoticeModel(template)
{
    public LocalizationText Text => text;

    /// <summary>The resting position, relative to the center of the screen.</summary>
    public Vector2 Position { get; set; }
    public float DurationIn { get; set; } = 2;
    public float DurationOut { get; set; } = 1;
}
