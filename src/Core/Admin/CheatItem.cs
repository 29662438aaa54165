namespace Core.Admin;

/// <summary>
/// A control of the admin panel. The panel sets the callbacks and passes input to <see cref="Execute"/>.
/// </summary>
public abstract partial class CheatItem
{
    public string? Title
    {
        get;
        set => Change(ref field, value, OnTitleChange);
    }
    public Action? OnTitleChange { get; set; }

    public CheatItem SetTitle(string title)
    {
        Title = title;
        return this;
    }

    /// <summary>Handles input. The type of <paramref name="data"/> depends on the control.</summary>
    public virtual CheatAction Execute(object? data) => CheatAction.None;

    static void Change<T>(ref T current, T value, Action? changed)
    {
        if (EqualityComparer<T>.Default.Equals(current, value))
            return;
        current = value;
        changed?.Invoke();
    }

    public sealed class Button(string label, Func<CheatAction> action) : CheatItem
    {
        public string Label
        {
            get;
            set => Change(ref field, value, OnLabelChange);
        } = label;
        public Action? OnLabelChange { get; set; }

        /// <summary>Creates a button that runs an action and then always gives the same answer to the panel.</summary>
        public static Button Do(string label, Action action, CheatAction after = CheatAction.None) => new(label, () =>
            {
                action();
                return after;
            });

        public override CheatAction Execute(object? data) => action();
    }

    /// <summary>A check box. The handler receives the requested state and returns the one to show.</summary>
    public sealed class Checkbox(string label, bool value, Func<bool, bool> handler) : CheatItem
    {
        public string Label => label;
        public bool Value { get; private set; } = value;

        public override CheatAction Execute(object? data)
        {
            Value = handler((bool)data!);
            return CheatAction.None;
        }
    }

    /// <summary>A text field. The handler receives the text and returns an action and the text to show.</summary>
    public sealed class Input(string value, Func<string, (CheatAction Action, string Value)> handler) : CheatItem
    {
        public string Value { get; private set; } = value;
        public bool UseCompactRightSideLayout { get; set; }

        public override CheatAction Execute(object? data)
        {
            (var action, Value) = handler((string)data!);
            return action;
        }
    }

    public sealed class Text(string value) : CheatItem
    {
        public string Value
        {
            get;
            set => Change(ref field, value, OnValueChange);
        } = value;
        public Action? OnValueChange { get; set; }
        public TextStyle Style { get; private set; }

        public Text SetStyle(TextStyle style)
        {
            Style = style;
            return this;
        }
    }

    public enum TextStyle
    {
        Default = 0,
        Info = 1,
    }
}
