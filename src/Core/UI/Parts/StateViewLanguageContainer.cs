namespace Core.UI;

/// <summary>On a part of a screen that differs by language: its state is the name of the player's, such as "EN".</summary>
public sealed class StateViewLanguageContainer : StateViewContainer, ILocalizable
{
    [Inject(Optional = true)]
    readonly ILocalizationManager? _texts = null;

    public void Localize() => State = (_texts?.Locale ?? Locale.EN).ToString();

    protected override void Destroyed() => _texts?.RemoveLocalizable(this);

    [Inject]
    void Join()
    {
        _texts?.AddLocalizable(this);
        Localize();
    }
}
