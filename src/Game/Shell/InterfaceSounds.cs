using Engine.Graphics;

namespace Game.Shell;

/// <summary>Plays the default sounds and haptics of buttons and windows.</summary>
public sealed class InterfaceSounds(Canvas canvas, IAudioManager audio, IHapticManager haptics, AssetRegistry registry)
    : IInitialize
{
    static readonly AudioReference Button = new("sounds/button"),
        Open = new("sounds/open"),
        Close = new("sounds/close");

    public void Initialize()
    {
        canvas.Pressed += _ =>
        {
            audio.PlaySound(Button);
            haptics.Play(HapticType.Click);
        };
        audio.Register(this, registry.Load<AudioConfig>("audio/Interface")).Forget();
    }

    [EventHandler(WindowEvent.SHOW_INITIATION)]
    void OnWindowOpens() => audio.PlaySound(Open);

    [EventHandler(WindowEvent.HIDE_INITIATION)]
    void OnWindowCloses() => audio.PlaySound(Close);
}
