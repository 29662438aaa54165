using Game.Widgets;

namespace Game.Home;

/// <summary>A provider whose widgets go to <see cref="HomeRoots.Events"/>. The first one unlocks that tab.</summary>
public interface IMetaTabWidgetProvider : IWidgetProvider;
