namespace Core.Admin;

/// <summary>One control of the administrator's panel. The panel sets the callbacks and hands the input to <see cref="Execute"/>.</summary>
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

    /// <summary>What <paramref name="data"/> is depends on the kind of control.</summary>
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

        public override CheatAction Execute(object? data) => action();
    }

    /// <summary>The handler gets the wanted state and answers the one that holds from now on.</summary>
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

    /// <summary>Takes the entered text; the handler answers what to do and what the field shows then.</summary>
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
