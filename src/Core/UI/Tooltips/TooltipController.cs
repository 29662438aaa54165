namespace Core.UI;

/// <summary>Shows one tooltip at a time. Requesting the visible tooltip again closes it.</summary>
public sealed class TooltipController : UIController<TooltipModel>
{
    TooltipModel? _current;

    public void Hide()
    {
        if (_current != null)
            Hide(_current);
    }

    protected override void ShowInternal(TooltipModel model)
    {
        var before = _current;
        Hide();
        if (before?.ContentEquals(model) == true)
            model.Destroy();
        else
            base.ShowInternal(model);
    }

    protected override void Observe(UIStage stage, TooltipModel model, UIBase component)
    {
        if (stage == UIStage.ShowPreparation)
            _current = model;
        else if (stage >= UIStage.HideInitiation && _current == model)
            _current = null;
    }

    [EventHandler(WindowEvent.SHOW_INITIATION)]
    [EventHandler(WindowEvent.SHOW_COMPLETION)]
    void OnWindow()
    {
        if (_current is { Parameters.RemoveOnWindow: true })
            Hide();
    }
}
