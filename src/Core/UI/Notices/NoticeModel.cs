using System.Numerics;

namespace Core.UI;

/// <summary>A short message that goes away by itself and keeps nobody from playing.</summary>
public abstract class NoticeModel(string? template = null) : UIModel(template);

public abstract class Notice<TModel> : UIComponent<TModel>
    where TModel : NoticeModel;

public sealed class TextNoticeModel(LocalizationText text, string? template = null) : NoticeModel(template)
{
    public LocalizationText Text => text;

    /// <summary>Where it arrives, from the middle of the screen.</summary>
    public Vector2 Position { get; set; }
    public float DurationIn { get; set; } = 2;
    public float DurationOut { get; set; } = 1;
}
