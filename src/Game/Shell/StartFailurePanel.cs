using Engine.Graphics;

namespace Game.Shell;

/// <summary>Offers to retry or continue when a required service fails during start-up.</summary>
public sealed class StartFailurePanel : Panel
{
    [Inject]
    readonly ISetupManager _setup = null!;

    readonly Button _retry,
        _continue;
    readonly Label _text = new(TextKind.Body);

    public StartFailurePanel()
    {
        Place = Place.Center(860, 0, 0, -360);
        Object.IsActiveSelf = false;
        Add(_text);
        _retry = new Button("", () => Leave(_setup.Retry));
        _continue = new Button("", () => Leave(_setup.UseDefaults), Theme.Brand);
        Add(_retry);
        Add(_continue);
    }

    [EventHandler(SetupEvent.FAILURE)]
    void OnFailure()
    {
        if (_setup.GetUnreachable(RequiredSetup.ID_LIST).Count == 0)
            return;
        var hasTexts = _setup.IsReady(SetupID.Localization);
        _text.Set(hasTexts ? "start.trouble" : TextKey.Literal("Something the game needs is not ready yet."));
        _retry.Set(hasTexts ? "start.retry" : TextKey.Literal("Try again"));
        _continue.Set(hasTexts ? "start.go_on" : TextKey.Literal("Play without it"));
        _continue.Object.IsActiveSelf = _setup.HasDefaults;
        Object.IsActiveSelf = true;
    }

    void Leave(Action how)
    {
        Object.IsActiveSelf = false;
        how();
    }
}
