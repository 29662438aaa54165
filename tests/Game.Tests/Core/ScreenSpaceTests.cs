using System.Numerics;
using Engine.Graphics;
using Kernel.Animations;
using Kernel.View;
using Xunit;

namespace Game.Tests.Core;

public sealed class ScreenSpaceTests : IDisposable
{
    readonly Player _player = new();

    public void Dispose() => _player.Dispose();

    [Fact]
    public void The_injected_cameras_convert_a_level_position_to_where_the_player_clicks()
    {
        var slot = _player.Level.AllContainers[0].Slots.First();
        var view = _player.Get<ViewManager>().FindView<ContainerSlotView>(slot)!.Object;
        var services = InjectionContext.Instance.Container!;

        var point = services.Get<Camera>(Camera.Gameplay).WorldToScreenPoint(view.WorldPosition());
        var inInterface = services.Get<Camera>(Camera.UI).ScreenToWorldPoint(point);

        Assert.InRange(Vector2.Distance(_player.PlaceOf(slot), inInterface.AsVector2()), 0, 0.01f);
    }

    [Fact]
    public void The_HUD_keeps_out_of_a_covered_band()
    {
        var pause = _player.Host.Find<SquareButton>(button => button.Sign == Sign.Pause);
        var before = pause.GetBounds().Center.Y;

        SafeAreaContext.RegisterUnsafeArea("banner", AnchorPosition.TopCenter, 150);

        Assert.Equal(before - 150, pause.GetBounds().Center.Y, 0.01f);
    }
}
