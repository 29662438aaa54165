namespace Core.UI;

/// <summary>A short message that disappears by itself and does not block input.</summary>
public abstract class NoticeModel(string? template = null) : UIModel(template);

public abstract class Notice<TModel> : UIComponent<TModel>
    where TModel : NoticeModel;
