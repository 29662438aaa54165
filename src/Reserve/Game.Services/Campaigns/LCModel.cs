namespace Game.Services.Campaigns;

public class LCWidgetModel(IContentModel model, string key, string rootID, int order)
    : ContentWidgetModel(model, key, rootID, order);

public abstract class LCWidget : ContentWidget;
