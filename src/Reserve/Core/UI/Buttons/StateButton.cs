namespace Core.UI;

/// <summary>A two-state button that shows its state through a container with the states "On" and "Off".</summary>
public sealed class StateButton : Pressable
{
    readonly StateViewContainer _look;

    public StateButton(StateViewContainer look, bool state = false)
    {
        _look = look;
        SetState(state, notify: false);
    }

    public event Action? Changed;

    public bool State { get; private set; }

    public void SetState(bool state, bool notify = true)
    {
        State = state;
        _look.State = state ? "On" : "Off";
        if (notify)
            Changed?.Invoke();
    }

    protected override void Click() => SetState(!State);
}
