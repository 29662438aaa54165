using System.Diagnostics;
using System.Numerics;
using Engine.Graphics;
using Kernel.Animations;
using Kernel.Level;
using Kernel.View;

namespace Month;

/// <summary>
/// Works the game in a real window. Mouse and keys come from xdotool, so they take the path of a player's.
/// </summary>
sealed class Cursor(Loop loop, Canvas canvas, string title)
{
    public void Press(string key) => Send("windowfocus", "key", "--window", "0", key);

    public List<T> FindAll<T>()
        where T : class
    {
        List<T> found = [];
        loop.Scene.Root.Collect(found);
        return found;
    }

    public bool Click(string label)
    {
        if (FindClickable(label) is not { } at)
            return false;
        Click(at);
        return true;
    }

    /// <summary>Returns where a control with this text can be clicked, or <c>null</c>.</summary>
    public Vector2? FindClickable(string key) =>
        FindAll<Label>().Find(label => label.Key == key || label.Words == key) is { } label
        && Vector2.Transform(label.Size / 2, label.ToView) is var at
        && canvas.PickAt(at) is { } hit
        && hit == label.Object.FindInParents<Pressable>()
            ? at
            : null;

    /// <summary>Clicks a block that is in the wrong container, which wins the first levels.</summary>
    public void ClickWrongBlock(LevelModel level, ViewManager views)
    {
        var wrong = level
            .AllContainers.SelectMany(container => container.Slots)
            .FirstOrDefault(slot => slot is { CanExtract: true, HasInstalledBlock: false });
        if (wrong != null && views.FindView<ContainerSlotView>(wrong) is { } view)
            Click(views.Scene.View.ToViewPoint(view.Object.WorldPosition()));
    }

    public void Click(Vector2 at)
    {
        var pixel = at with { Y = canvas.ViewSize.Y - at.Y } * canvas.WindowSize / canvas.ViewSize;
        Send("mousemove", "--window", "%1", $"{pixel.X:0}", $"{pixel.Y:0}", "click", "--window", "0", "1");
    }

    void Send(params string[] command)
    {
        // It complains if the game is killed meanwhile.
        using var tool = Process.Start(
            new ProcessStartInfo("xdotool", ["search", "--name", $"^{title}$", .. command])
            {
                RedirectStandardError = true,
            }
        )!;
        tool.WaitForExit();
    }
}
