using Engine.Graphics;

namespace Game.Hints;

/// <summary>Shows hints that consist of a text.</summary>
public sealed class TextHintPresenter : AbstractHintPresenter
{
    [Inject]
    readonly IAudioManager _audio = null!;
    readonly Label _text = new(TextKind.Value);
    readonly Card _card = new() { Pack = Align.Center };

    public TextHintPresenter(string rootID)
        : base(rootID)
    {
        _card.Add(_text);
        Add(_card);
        _card.Object.IsActiveSelf = false;
    }

    public AudioReference? SoundShow { get; init; } = new("sounds/notice");
    public AudioReference? SoundHide { get; init; } = new("sounds/close");
    public override bool IsShowing => _card.Object.IsActiveSelf;

    public override Task<bool> Show(IHintModel model)
    {
        if (model is not TextHintModel hint)
            return Task.FromResult(false);
        _text.Set(hint.MessageKey);
        _card.Object.IsActiveSelf = true;
        _audio.PlaySound(SoundShow);
        return Task.FromResult(true);
    }

    public override void Hide()
    {
        _card.Object.IsActiveSelf = false;
        _audio.PlaySound(SoundHide);
    }
}
