namespace Core.UI;

/// <summary>How the player answered.</summary>
public enum AlertResult
{
    Success,
    Failure,

    /// <summary>Closed without an answer.</summary>
    Cancel,
}

/// <summary>The appearance of a button. It does not affect whether the button can be pressed.</summary>
public enum ButtonMode
{
    Positive,
    Negative,
    Disabled,
}

/// <summary>A question or a message. Read <see cref="Result"/> after the window has closed.</summary>
public abstract class AbstractAlertWindowModel : WindowModel
{
    protected AbstractAlertWindowModel(LocalizationText title, LocalizationText description, string? template = null)
        : base(template)
    {
        Layer = UILayer.Overlay;
        Title = title;
        Description = description;
    }

    public LocalizationText Title { get; set; }
    public LocalizationText Description { get; set; }
    public LocalizationText Confirm { get; set; } = "button.ok";

    /// <summary>The text of the second button, which is hidden if this is not set.</summary>
    public LocalizationText Decline { get; set; }
    public ButtonMode ConfirmState { get; set; } = ButtonMode.Positive;
    public ButtonMode DeclineState { get; set; } = ButtonMode.Negative;
    public AlertResult ConfirmResult { get; set; } = AlertResult.Success;
    public AlertResult DeclineResult { get; set; } = AlertResult.Failure;

    public AlertResult Result { get; internal set; } = AlertResult.Cancel;

    /// <summary>Whether the window can be closed without confirming.</summary>
    public bool CanDismiss { get; set; } = true;
    public Func<bool>? CanConfirm { get; set; }

    /// <summary>A module for the "Content" slot above the text.</summary>
    public IUIModuleInjection? Injection { get; protected init; }
}

public sealed class AlertWindowModel : AbstractAlertWindowModel
{
    public AlertWindowModel(
        LocalizationText title,
        LocalizationText description = default,
        IUIModuleInjection? injection = null
    )
        : base(title, description) => Injection = injection;

    /// <summary>Creates the alert for an action that needs the internet.</summary>
    public static AlertWindowModel NoConnection() =>
        new("nointernet.header", "nointernet.text", new NoConnectionAlertIcon());
}

/// <summary>An alert about the player's saved game.</summary>
public sealed class ProfileAlertWindowModel : AbstractAlertWindowModel
{
    public ProfileAlertWindowModel(
        LocalizationText title,
        LocalizationText description = default,
        IUIModuleInjection? injection = null
    )
        : base(title, description) => Injection = injection;
}

public class PromptWindowModel(LocalizationText title, LocalizationText description = default, string? template = null)
    : AbstractAlertWindowModel(title, description, template);

/// <summary>Asks for a text and accepts it only if it is valid.</summary>
public sealed class ConfirmWindowModel(LocalizationText title, LocalizationText description = default)
    : AbstractAlertWindowModel(title, description)
{
    /// <summary>Validates the input. If <c>null</c>, the player must type "OK".</summary>
    public Func<string, bool>? Validator { get; set; }
    public Engine.Graphics.CharacterValidator? CharacterValidator { get; set; }
    public string InitialValue { get; set; } = "";

    /// <summary>The trimmed input.</summary>
    public string Value { get; internal set; } = "";
}
