namespace Core.UI;

/// <summary>How the player answered.</summary>
public enum AlertResult
{
    Success,
    Failure,

    /// <summary>Closed without an answer.</summary>
    Cancel,
}

/// <summary>The look of a button, whether or not it can be pressed.</summary>
public enum ButtonMode
{
    Positive,
    Negative,
    Disabled,
}

/// <summary>A question or a message. Read its <see cref="Result"/> when the window is gone.</summary>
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

    /// <summary>Without it there is only one button.</summary>
    public LocalizationText Decline { get; set; }
    public ButtonMode ConfirmState { get; set; } = ButtonMode.Positive;
    public ButtonMode DeclineState { get; set; } = ButtonMode.Negative;
    public AlertResult ConfirmResult { get; set; } = AlertResult.Success;
    public AlertResult DeclineResult { get; set; } = AlertResult.Failure;

    public AlertResult Result { get; internal set; } = AlertResult.Cancel;

    /// <summary>False: only confirming closes it.</summary>
    public bool CanDismiss { get; set; } = true;
    public Func<bool>? CanConfirm { get; set; }

    /// <summary>A part for the slot "Content", above the text.</summary>
    public UIModuleInjection? Injection { get; protected init; }
}

public sealed class AlertWindowModel : AbstractAlertWindowModel
{
    public AlertWindowModel(
        LocalizationText title,
        LocalizationText description = default,
        UIModuleInjection? injection = null
    )
        : base(title, description) => Injection = injection;
}

/// <summary>About the player's saved game.</summary>
public sealed class ProfileAlertWindowModel : AbstractAlertWindowModel
{
    public ProfileAlertWindowModel(
        LocalizationText title,
        LocalizationText description = default,
        UIModuleInjection? injection = null
    )
        : base(title, description) => Injection = injection;
}

public class PromptWindowModel(LocalizationText title, LocalizationText description = default, string? template = null)
    : AbstractAlertWindowModel(title, description, template);

/// <summary>Asks for a text, and lets only a fitting one through.</summary>
public sealed class ConfirmWindowModel(LocalizationText title, LocalizationText description = default)
    : AbstractAlertWindowModel(title, description)
{
    /// <summary>Without it the player must write "OK".</summary>
    public Func<string, bool>? Validator { get; set; }
    public string InitialValue { get; set; } = "";

    /// <summary>What was written, without blanks around it.</summary>
    public string Value { get; internal set; } = "";
}
