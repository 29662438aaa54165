namespace Core.UI;

/// <summary>A state container whose state is the name of the current language, such as "EN".</summary>
public sealed class StateViewLanguageContainer : StateViewContainer, ILocalizable
{
    [Inject]
    readonly ILocalizationManager _texts = null!;

    public void Localize() => State = _texts.Locale.ToString();

    protected override void Destroyed() => _texts.RemoveLocalizable(this);

    [Inject]
    void Join()
    {
        _texts.AddLocalizable(this);
        Localize();
    }
}
