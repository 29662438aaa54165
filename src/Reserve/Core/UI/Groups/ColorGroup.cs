namespace Core.UI;

/// <summary>Tints labels, pictures and nested groups together.</summary>
public sealed class ColorGroup : Component
{
    public List<ColorGroup> Groups { get; init; } = [];
    public List<Label> Texts { get; init; } = [];
    public List<Picture> Images { get; init; } = [];

    public void Set(Color color)
    {
        foreach (var group in Groups)
            group.Set(color);
        foreach (var text in Texts)
            text.Ink = (text.Ink ?? default) with { Letters = color };
        foreach (var image in Images)
            image.Tint = color;
    }

    public Task Animate(Color from, Color color, float duration) =>
        Object.Scene!.Loop.Play(
            duration,
            t => Set(Color.Lerp(from, color, Math.Clamp(t, 0, 1))),
            ct: Object.DestroyToken
        );

    /// <summary>Fills the lists with everything below the group, including inactive objects.</summary>
    public void AutoPickUp()
    {
        Refill(Groups);
        Refill(Texts);
        Refill(Images);
        Groups.Remove(this);
    }

    void Refill<T>(List<T> list)
        where T : class
    {
        list.Clear();
        Object.Collect(list, inactive: true);
    }
}
