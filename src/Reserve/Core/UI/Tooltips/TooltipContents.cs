namespace Core.UI;

public sealed class TooltipContentButtonInjection(
    LocalizationText text,
    Action? callback,
    string? key = null,
    int order = int.MaxValue
) : UIModuleInjection(key ?? nameof(TooltipContentButton), Tooltip.Root, "button", order)
{
    public LocalizationText Text => text;
    public Action? Callback => callback;
}

public sealed class TooltipContentButton : UIModule<TooltipContentButtonInjection>
{
    readonly Button _button = new();

    protected override Element Build() => _button;

    protected override Task OnInitialize(CancellationToken ct)
    {
        _button.Set(Injection.Text.TextKey, Injection.Text.Parameters ?? []);
        _button.Clicked = Injection.Callback;
        return Task.CompletedTask;
    }
}
