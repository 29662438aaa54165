namespace Game.Services.Campaigns;

/// <summary>A campaign model that reacts to clicks on its widget.</summary>
public interface IContentWidgetHandler
{
    void Click();
}

/// <summary>A request to show a campaign's widget.</summary>
public abstract class ContentWidgetModel(IContentModel model, string key, string rootID, int order)
    : UIModuleInjection(key, rootID, model.ID, order)
{
    public IContentModel ContentModel => model;
}

/// <summary>The base of a campaign's widget. It is an anchor under the campaign's ID.</summary>
public abstract class ContentWidget : UIModule<ContentWidgetModel>
{
    readonly Anchor _anchor;

    protected ContentWidget() => _anchor = Object.Add(new Anchor(""));

    /// <summary>Shows the campaign's countdown wherever the subclass places it.</summary>
    protected global::Core.UI.Timer Timer { get; } = new();

    public void OnClick()
    {
        if (Check() && Injection.ContentModel is IContentWidgetHandler handler)
            handler.Click();
    }

    protected override Task OnInitialize(CancellationToken ct)
    {
        var model = Injection.ContentModel;
        _anchor.SetId(model.ID);
        Timer.Countdown(() => model.Countdown);
        return Task.CompletedTask;
    }

    /// <summary>Returns whether a click is accepted.</summary>
    protected virtual bool Check() => true;
}
