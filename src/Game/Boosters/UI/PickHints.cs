using System.Numerics;
using Engine.Graphics;
using Kernel.Boosters;

namespace Game.Boosters.UI;

/// <summary>Asks the player to pick a container. It has no way out, since a revive has already been paid for.</summary>
public class ReviveHintView : UIBase
{
    protected override Element Build()
    {
        var card = new Card { Gap = 24, Pack = Align.Center };
        card.Add(new Picture(IconArt.Wand, 110));
        card.Add(new Label("trick.autofill.desc", TextKind.Value) { Grow = 1, MaxLines = 4 });
        return card;
    }
}

/// <summary>Asks the player to pick a container for a booster. The close button and Escape call the pick off.</summary>
public sealed class PickHelperHintView : ReviveHintView
{
    [Inject]
    readonly EventDispatcher _dispatcher = null!;

    [Inject]
    readonly Loop _loop = null!;
    IDisposable? _back;

    public void CloseHandler()
    {
        _dispatcher.Dispatch(new PickItemHelperEvent(PickItemHelperEvent.RESET_SELECT));
        _dispatcher.Dispatch(new PickItemHelperEvent(PickItemHelperEvent.PICK_FALL));
    }

    protected override Element Build()
    {
        var card = base.Build();
        card.Add(
            new SquareButton(Sign.Close, CloseHandler, Theme.Stop, 84)
            {
                IgnoresLayout = true,
                Place = new(Vector2.One, Vector2.One, new(0.5f), new(-24, -12), default),
            }
        );
        return card;
    }

    protected override void OnAwake() => _back = _loop.Input.OnBack(CloseHandler);

    protected override void Destroyed() => _back?.Dispose();
}
