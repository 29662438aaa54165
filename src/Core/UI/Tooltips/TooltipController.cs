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
        var isRepeated = _current?.ContentEquals(model) == true;
        // The second press of a double click must not close what the first one opens.
        if (!isRepeated || _current?.ShowCompletion.IsDone == true)
            Hide();
        if (isRepeated)
            model.Destroy();
        else
            base.ShowInternal(model);
    }

    protected override void ObserveInitiation(TooltipModel model, IUIComponent component) => _current = model;

    protected override void HideInitiation(TooltipModel model, IUIComponent component) => Forget(model);

    protected override void ObserveCompletion(TooltipModel model, IUIComponent component) => Forget(model);

    void Forget(TooltipModel model)
    {
        if (_current == model)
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
