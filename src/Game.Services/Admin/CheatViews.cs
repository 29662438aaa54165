/*
 * Builds a view for a debug control by its type, and keeps two lists of actions: one that polls
 * values and one that takes callbacks off the controls again. Values with a change callback go
 * through Attach, which shows them at once and again on each callback; the others are read again
 * on Refresh. Groups and containers own a nested instance, so replacing their children releases
 * just the children's callbacks. Input from a view goes through Execute, which passes the
 * control's result to the apply delegate.
 */
using System.Globalization;
using System.Numerics;
using Engine.Graphics;

namespace Game.Services.Admin;

/// <summary>Creates the views of debug controls, and keeps them attached to the controls until it is disposed.</summary>
/// <param name="apply">Receives the result of each control that was used.</param>
sealed class CheatViews(Action<CheatAction> apply) : IDisposable
{
    const int MaxInputLength = 8192;

    readonly List<Action> _refresh = [];
    readonly List<Action> _detach = [];

    public Element Create(CheatItem item)
    {
        var title = AdminKit.Text("", TextKind.Small);
        Attach(
            callback => item.OnTitleChange = callback,
            () =>
            {
                // Leading '!' marks are dropped from the shown title, so "!Staging" reads
                // "Staging". A null or empty title hides its label.
                title.SetLiteral(item.Title?.TrimStart('!'));
                title.Object.IsActiveSelf = !string.IsNullOrEmpty(item.Title);
            }
        );
        if (item is CheatItem.Input { UseCompactRightSideLayout: true })
        {
            title.Grow = 1;
            var field = CreateControl(item);
            field.Grow = 2;
            return new Row { title, field };
        }
        return Stack(title, CreateControl(item));
    }

    /// <summary>Shows the values that change without notification.</summary>
    public void Refresh()
    {
        // An index loop tolerates an action that changes the list while it runs, where a foreach
        // would throw.
        for (var i = 0; i < _refresh.Count; i++)
            _refresh[i]();
    }

    public void Dispose()
    {
        // Clearing both lists leaves the instance ready for use again, which CreateRebuild needs:
        // it disposes the same nested instance before each new set of children.
        _detach.ForEach(detach => detach());
        _detach.Clear();
        _refresh.Clear();
    }

    static Column Stack(params IEnumerable<Element> children)
    {
        var column = new Column { Align = Align.Stretch, Gap = 10 };
        column.Add(children);
        return column;
    }

    /// <summary>
    /// A control type without an arm here is shown as its type name instead of failing, so the rest
    /// of its section still appears.
    /// </summary>
    Element CreateControl(CheatItem item) =>
        item switch
        {
            CheatItem.Text text => CreateText(text),
            CheatItem.Button button => CreateButton(button),
            CheatItem.Checkbox box => CreateCheckbox(box),
            CheatItem.Input input => CreateInput(input),
            CheatItem.Increment<int> number => CreateNumber(number),
            CheatItem.Increment<float> number => CreateNumber(number),
            CheatItem.Dropdown dropdown => CreateDropdown(dropdown),
            CheatItem.Group group => CreateGroup(group),
            CheatItem.Container container => CreateContainer(container),
            _ => AdminKit.Text(item.GetType().Name),
        };

    Label CreateText(CheatItem.Text text)
    {
        var label = AdminKit.Text("");
        label.Style = text.Style == CheatItem.TextStyle.Info ? TextStyle.Of(TextKind.Small) : new(34, true);
        Attach(callback => text.OnValueChange = callback, () => label.SetLiteral(text.Value?.TrimStart('!')));
        return label;
    }

    AdminButton CreateButton(CheatItem.Button item)
    {
        var button = new AdminButton("", () => Execute(item, null));
        Attach(callback => item.OnLabelChange = callback, () => button.SetLiteral(item.Label));
        return button;
    }

    Row CreateCheckbox(CheatItem.Checkbox box)
    {
        var toggle = new Toggle(isOn => Execute(box, isOn)) { IsOn = box.Value };
        // The toggle is polled: a value changed elsewhere, or one that the control did not accept,
        // shows up at the next Refresh.
        _refresh.Add(() => toggle.IsOn = box.Value);
        return new() { toggle, AdminKit.Text(box.Label) };
    }

    Row CreateInput(CheatItem.Input input)
    {
        // Holds the value last written to the field. Refresh writes to the field only when the
        // control's value differs from it, so half-typed text survives: with "5" shown and "57"
        // typed, nothing is overwritten until the control's own value changes.
        var shown = input.Value;
        var field = new TextField(maxLength: MaxInputLength) { Value = shown, Grow = 1 };
        field.Submitted = () =>
        {
            // The value is shown again after executing, because the control may settle on
            // something other than the typed text.
            Execute(input, field.Value);
            Show();
        };
        _refresh.Add(() =>
        {
            if (shown != input.Value)
                Show();
        });
        var row = new Row { field, new AdminButton("OK", field.Submitted) };
        row.Gap = 10;
        return row;

        void Show()
        {
            shown = input.Value;
            // Executing a control can lead to its view being destroyed, so the field is checked
            // before it is written.
            if (!field.IsDestroyed)
                field.Value = shown;
        }
    }

    Column CreateNumber<T>(CheatItem.Increment<T> number)
        where T : struct, INumber<T>
    {
        var value = AdminKit.Text("", TextKind.Value);
        Attach(callback => number.OnValueChange = callback, () => value.SetLiteral(Format(number.Value, "0.###")));
        var indices = Enumerable.Range(0, number.StepCount).ToList();
        return Stack(
            value,
            new Flow { indices.Select(index => Step(index, isDown: false)) },
            new Flow { indices.Select(index => Step(index, isDown: true)) }
        );

        // The step is read once, when the button is built, and added to the number's value at the
        // time of the click. Down buttons add as well, so their step has to be negative: -0.5 is
        // labelled "-0.5" and takes 3 to 2.5.
        Element Step(int index, bool isDown)
        {
            var step = number.GetStep(index, isDown);
            return new AdminButton(
                Format(step, "+0.###;-0.###"),
                () => Execute(number, number.Value + step),
                isDown ? Theme.Steel : Theme.Go
            );
        }

        // The invariant culture keeps '.' as the decimal point in any language. The formats show
        // at most three decimals, so 1.23456 becomes 1.235.
        static string Format(T amount, string format) => amount.ToString(format, CultureInfo.InvariantCulture);
    }

    Column CreateDropdown(CheatItem.Dropdown dropdown)
    {
        var options = new Flow();
        options.Object.IsActiveSelf = false;
        var button = new AdminButton(dropdown.Value, Toggle, Theme.Wood) { Sign = Sign.Next };
        _refresh.Add(() => button.SetLiteral(dropdown.Value));
        // An update closes the list, since its buttons were made from the earlier options; the
        // next click on the main button reads them again.
        Attach(callback => dropdown.Updated = callback, () => options.Object.IsActiveSelf = false);
        return Stack(button, options);

        void Toggle()
        {
            // The option buttons are made anew on each toggle, also on closing, where they stay
            // hidden. Each passes on its option's position in GetOptions, so that order must still
            // hold when the option is chosen.
            options.Object.DestroyChildren();
            options.Object.IsActiveSelf = !options.Object.IsActiveSelf;
            foreach (var (index, option) in dropdown.GetOptions().Index())
                options.Add(new AdminButton(option, () => Choose(index), Theme.Steel));
        }

        void Choose(int index)
        {
            options.Object.IsActiveSelf = false;
            Execute(dropdown, index);
        }
    }

    Element CreateGroup(CheatItem.Group group)
    {
        Element host = group.Type == CheatItem.GroupType.Horizontal ? new Flow() : Stack();
        // The delegate is kept in a variable because the detach action must remove the very one
        // that was added to OnUpdated.
        var rebuild = CreateRebuild(host, () => group.Cheats);
        group.OnUpdated += rebuild;
        _detach.Add(() => group.OnUpdated -= rebuild);
        rebuild();
        return host;
    }

    Column CreateContainer(CheatItem.Container container)
    {
        var host = Stack();
        Attach(callback => container.Updated = callback, CreateRebuild(host, () => container.Cheats));
        return host;
    }

    /// <summary>Returns an action that replaces the children of <paramref name="host"/> with the current items.</summary>
    Action CreateRebuild(Element host, Func<IEnumerable<CheatItem>> items)
    {
        // One nested instance serves all rebuilds of this host. It is registered with the parent
        // once, here, so the parent's lists do not grow each time the children change.
        var children = new CheatViews(apply);
        _refresh.Add(children.Refresh);
        _detach.Add(children.Dispose);
        return () =>
            Log.Guard(() =>
            {
                // Callbacks come off before the views are destroyed, so an old control can't write
                // to a destroyed label.
                children.Dispose();
                host.Object.DestroyChildren();
                host.Add(items().Select(children.Create));
            });
    }

    /// <summary>Runs <paramref name="show"/> now, and sets it as a control's callback until disposal.</summary>
    void Attach(Action<Action?> setCallback, Action show)
    {
        // The callback is assigned, not added, so each callback property serves one view at a
        // time. A second view of the same control takes the callback over from the first, and
        // disposing either view clears it.
        show();
        setCallback(show);
        _detach.Add(() => setCallback(null));
    }

    void Execute(CheatItem item, object? data)
    {
        // An exception from the control or from apply is logged and goes no further. The log names
        // a button by its label, and other controls, or a button whose label is null, by their
        // title.
        try
        {
            apply(item.Execute(data));
        }
        catch (Exception ex)
        {
            Log.Error($"[Admin] {(item as CheatItem.Button)?.Label ?? item.Title}: {ex.Message}", ex);
        }
    }
}
