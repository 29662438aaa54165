using Engine.Graphics;

namespace Game.Shell;

/// <summary>Offers to retry or continue when a required service fails during start-up.</summary>
public sealed class StartTrouble : Panel
{
    [Inject]
    readonly ISetupManager _setup = null!;

    readonly Button _retry,
        _goOn;
    readonly Label _text = new(TextKind.Body);

    public StartTrouble()
    {
        Place = Place.Centre(860, 0, 0, -360);
        Object.IsActiveSelf = false;
        Add(_text);
        _retry = new Button("", () => Leave(_setup.Retry));
        _goOn = new Button("", () => Leave(_setup.UseDefaults), Theme.Brand);
        Add(_retry);
        Add(_goOn);
    }

    [EventHandler(SetupEvent.FAILURE)]
    void OnFailure()
    {
        if (_setup.Lost(RequiredSetup.ID_LIST).Count == 0)
            return;
        var hasTexts = _setup.IsReady(SetupID.Localization);
        _text.Set(hasTexts ? "start.trouble" : TextKey.Literal("Something the game needs is not ready yet."));
        _retry.Set(hasTexts ? "start.retry" : TextKey.Literal("Try again"));
        _goOn.Set(hasTexts ? "start.go_on" : TextKey.Literal("Play without it"));
        _goOn.Object.IsActiveSelf = _setup.HasDefaults;
        Object.IsActiveSelf = true;
    }

    void Leave(Action how)
    {
        Object.IsActiveSelf = false;
        how();
    }
}
