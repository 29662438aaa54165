namespace Editor.Windows;

/// <summary>A strip of tabs above the content of the selected one. The first tab starts selected.</summary>
sealed class TabbedMenu : Column
{
    readonly List<(ToolButton Tab, Element Content)> _tabs = [];
    readonly Row _strip;

    public TabbedMenu()
    {
        Gap = ToolArt.Gap;
        Align = Align.Stretch;
        _strip = this.AddRow();
    }

    public T AddTab<T>(string name, T content)
        where T : Element
    {
        var index = _tabs.Count;
        _tabs.Add((_strip.AddButton(name, () => SelectTab(index)), content));
        Add(content);
        SelectTab(0);
        return content;
    }

    public void SelectTab(int index)
    {
        foreach (var (i, (tab, content)) in _tabs.Index())
        {
            tab.IsChosen = i == index;
            content.SetVisible(i == index);
        }
    }
}
