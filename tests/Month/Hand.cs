using System.Numerics;
using Engine.Graphics;
using Engine.Testing;

namespace Month;

/// <summary>Finds the controls that a player can reach, and presses them with the mouse.</summary>
sealed class Hand(HeadlessHost host, Habits habits, Diary diary, Random random)
{
    const int PauseFrames = 7;

    static readonly string[] Avoided = ["settings.deleteprogress", "quit.btn.yes", "settings.language", "Admin"];
    static readonly Key[] Keys = [Key.Escape, Key.Enter, Key.Tab, Key.Space, Key.Left, Key.Down];

    /// <summary>The frames of waiting that are left until the game is killed.</summary>
    public int Fuse { get; set; } = int.MaxValue;

    public static Vector2 CenterOf(Element element) => Vector2.Transform(element.Size / 2, element.ToView);

    public static string? KeyOf(Pressable control) => control.Object.Find<Label>()?.Key;

    /// <summary>Names a control for good, also one that shows a countdown: the name has no digits.</summary>
    public static string NameOf(Pressable control) =>
        $"{control.Object.FindInParents<IUIComponent>()?.GetType().Name}/{control.GetType().Name}/"
        + string.Concat((KeyOf(control) ?? "").Where(letter => !char.IsDigit(letter)));

    public void Pause(int frames = PauseFrames)
    {
        for (; frames > 0 && --Fuse > 0; frames--)
            host.Step();
    }

    public bool CanReach(Pressable control) => control.IsUsable && host.Canvas.PickAt(CenterOf(control)) == control;

    public List<Pressable> Reachable() =>
        host.FindAll<Pressable>().FindAll(control => CanReach(control) && !IsAvoided(control));

    public T? Find<T>(Func<T, bool> isWanted)
        where T : Pressable => host.FindAll<T>().Find(control => isWanted(control) && CanReach(control));

    /// <summary>Presses a control, unless it is <c>null</c> or covered.</summary>
    public bool Press(Pressable? control)
    {
        if (control == null || !CanReach(control))
            return false;
        diary.Presses[NameOf(control)] = diary.Presses.GetValueOrDefault(NameOf(control)) + 1;
        host.Click(control);
        return true;
    }

    public bool Press(string key) => Press(Find<Pressable>(control => KeyOf(control) == key));

    public bool Press<T>()
        where T : Pressable => Press(Find<T>(_ => true));

    /// <summary>Presses any control, more likely one that has been pressed little.</summary>
    public void PressAny() =>
        Press(
            Reachable().MinBy(control => (1 + diary.Presses.GetValueOrDefault(NameOf(control))) * random.NextDouble())
        );

    /// <summary>Turns the wheel to bring an element nearer to the middle of the screen.</summary>
    public void ScrollTo(Element element)
    {
        var middle = host.Canvas.Size / 2;
        host.Wheel(middle, CenterOf(element).Y > middle.Y ? 4 : -4);
    }

    /// <summary>Clicks, drags or presses a key at random.</summary>
    public void Fumble()
    {
        var point = AnyPoint();
        if (host.Canvas.PickAt(point) is Pressable control && IsAvoided(control))
            return;
        if (random.Next(4) == 0 && !host.FindAll<Pressable>().Exists(IsAvoided))
            host.Press(Keys[random.Next(Keys.Length)]);
        else if (random.Next(4) == 0)
            host.Drag(point, AnyPoint(), frames: 3);
        else
            host.Click(point);
    }

    public void ClickAnywhere()
    {
        var point = AnyPoint();
        if (host.Canvas.PickAt(point) is not Pressable control || !IsAvoided(control))
            host.Click(point);
    }

    Vector2 AnyPoint() => host.Canvas.Size * new Vector2(random.NextSingle(), random.NextSingle());

    bool IsAvoided(Pressable control)
    {
        var name = NameOf(control);
        return Avoided.Any(name.Contains) || !habits.Buys && name.Contains("purchase.demo.take");
    }
}
