using Engine.Graphics;

namespace Game.Meta.Home;

sealed class DebugEventTabWindowModel : EventTabWindowModel;

/// <summary>An empty event window, for trying the events tab without an event.</summary>
sealed class DebugEventTabWindow : Window<DebugEventTabWindowModel>
{
    protected override WindowFrame Build() => new("meta.tab.events");
}
