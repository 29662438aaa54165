/*
 * Turns a tree of CheatItem controls into engine elements. Show is the way in: it gets the view
 * for the control's kind from Make and puts the title above it. Make calls Show again for the
 * members of groups and containers, so controls can nest. Labels, buttons and containers follow
 * later changes through callbacks set on the control. Those are assigned, not added, so a control
 * shown twice updates only the view built last.
 */
using Engine.Graphics;

namespace Scenes.Cheats;

/// <summary>Builds plain views for debug controls.</summary>
static class CheatControls
{
    const float Height = 88;

    public static Element Show(CheatItem control)
    {
        var shown = Make(control);
        // A control without a title gets no title callback either, so a title set later appears
        // only when the view is built again.
        if (string.IsNullOrEmpty(control.Title))
            return shown;
        // Leading exclamation marks are dropped from the shown words, here and on each change:
        // "!!Clock" reads "Clock".
        var title = new Label(TextKey.Literal(control.Title.TrimStart('!')), TextKind.Small);
        control.OnTitleChange = () => title.SetLiteral(control.Title.TrimStart('!'));
        return new Column
        {
            Align = Align.Stretch,
            Gap = 8,
            Grow = shown.Grow,
        }.With(title, shown);
    }

    /// <summary>
    /// A kind with no arm of its own shows its type name, so a new kind is visible in the list and
    /// does not throw. The checkbox reads its value once, when built, and has no callback for later
    /// changes.
    /// </summary>
    static Element Make(CheatItem control) =>
        control switch
        {
            CheatItem.Text text => Text(text),
            CheatItem.Button button => Button(button),
            CheatItem.Checkbox box => new Row
            {
                new Label(TextKey.Literal(box.Label), TextKind.Value),
                new Toggle(isOn => box.Execute(isOn)) { IsOn = box.Value },
            },
            CheatItem.Input input => Input(input),
            CheatItem.IncrementInt number => Number(number),
            CheatItem.Dropdown choice => Choice(choice),
            CheatItem.GroupH group => SideBySide(group),
            CheatItem.GroupV group => new Column { Align = Align.Stretch, Gap = 12 }.With([
                .. group.Cheats.Select(Show),
            ]),
            CheatItem.Container container => Contents(container),
            _ => new Label(TextKey.Literal(control.GetType().Name)),
        };

    /// <summary>Lays a group out horizontally, wrapping into several rows.</summary>
    static Column SideBySide(CheatItem.Group group)
    {
        var rows = new Column { Align = Align.Stretch, Gap = 12 };
        // One stepper in the group gives every control a full row, since a stepper is itself a row
        // of buttons. Otherwise up to four controls share one row, and larger groups go three to a
        // row: seven become 3, 3 and 1.
        var most =
            group.Cheats.Exists(control => control is CheatItem.IncrementInt) ? 1
            : group.Cheats.Count <= 4 ? 4
            : 3;
        foreach (var controls in group.Cheats.Chunk(most))
        {
            var row = new Row { Align = Align.Start, Gap = 12 }.With([.. controls.Select(Show)]);
            // Equal growth gives the controls of a row equal shares. It replaces the value that
            // Show copied from the inner view.
            foreach (var control in row.Elements)
                control.Grow = 1;
            rows.Add(row);
        }
        return rows;
    }

    static Label Text(CheatItem.Text text)
    {
        var label = new Label(TextKey.Literal(text.Value), TextKind.Value) { MaxLines = 1 };
        text.OnValueChange = () => label.SetLiteral(text.Value);
        return label;
    }

    static Button Button(CheatItem.Button control)
    {
        var button = Small(control.Label, () => control.Execute(null));
        control.OnLabelChange = () => button.SetLiteral(control.Label);
        return button;
    }

    static TextField Input(CheatItem.Input input)
    {
        var field = new TextField { Value = input.Value };
        field.Submitted = () =>
        {
            input.Execute(field.Value);
            // Reads the value back after Execute, so the field shows what the control now holds,
            // even if that differs from what was typed.
            field.Value = input.Value;
        };
        return field;
    }

    static Row Number(CheatItem.IncrementInt number)
    {
        var value = new Label(TextKey.Literal(number.Value.ToString()), TextKind.Heading) { Grow = 1 };
        number.OnValueChange = () => value.SetLiteral(number.Value.ToString());
        var row = new Row { Gap = 12 };
        // Down steps run from the highest index to 0 and up steps from 0 to the highest, so the
        // buttons mirror each other around the value. With two steps the order is down 1, down 0,
        // value, up 0, up 1.
        for (var i = number.StepCount - 1; i >= 0; i--)
            row.Add(Step(i, isDown: true));
        row.Add(value);
        for (var i = 0; i < number.StepCount; i++)
            row.Add(Step(i, isDown: false));
        return row;

        Button Step(int index, bool isDown)
        {
            // The step is read once, when the button is built, and is added in both directions, so
            // a down step has to be negative. The format writes the sign: 5 becomes "+5" and -5
            // becomes "-5".
            var step = number.GetStep(index, isDown);
            var button = Small(step.ToString("+0;-0"), () => number.Execute(number.Value + step));
            button.Grow = 1;
            return button;
        }
    }

    /// <summary>Builds a button that cycles through the options.</summary>
    static Button Choice(CheatItem.Dropdown choice)
    {
        var button = Small(choice.Value, null);
        // Set after construction because the handler changes the words of the button itself.
        button.Clicked = () =>
        {
            // The remainder wraps the last option to the first: with three options, index 2 goes
            // to 0. The dropdown needs at least one option.
            choice.Execute((choice.ValueIndex + 1) % choice.GetOptions().Count);
            button.SetLiteral(choice.Value);
        };
        choice.Updated = () => button.SetLiteral(choice.Value);
        return button;
    }

    static Column Contents(CheatItem.Container container)
    {
        var column = new Column { Align = Align.Stretch, Gap = 12 };
        container.Updated = Fill;
        // Updated reports only later changes, so the first contents are filled in by hand. Each
        // later call destroys the children and builds them again, while the column keeps its place
        // in its parent.
        Fill();
        return column;

        void Fill()
        {
            column.Object.DestroyChildren();
            foreach (var control in container.Cheats)
                column.Add(Show(control));
        }
    }

    static Button Small(string words, Action? clicked) =>
        new(TextKey.Literal(words), clicked, Theme.Brand) { Text = TextKind.Body, FixedSize = new(150, Height) };

    /// <summary>
    /// Returns the parent as its own type, so children can be added in the same expression that
    /// creates it.
    /// </summary>
    static T With<T>(this T parent, params ReadOnlySpan<Element> children)
        where T : Element
    {
        foreach (var child in children)
            parent.Add(child);
        return parent;
    }
}
