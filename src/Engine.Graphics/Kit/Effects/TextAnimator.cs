namespace Engine.Graphics;

/// <summary>
/// Types a label's text out in a loop. The text is shaped as a whole, so it does not move and joined letters keep
/// their forms.
/// </summary>
public sealed class TextAnimator : TextEffect
{
    const float StepSeconds = 0.3f;

    float _elapsed;

    /// <summary>The number of whole characters shown.</summary>
    public int Index
    {
        get;
        private set => Change(ref field, value);
    }

    internal override bool Shows(int character) => character < Index;

    protected override void Disabled() => Restart();

    protected override void Update(float dt)
    {
        if (!IsOn)
        {
            Restart();
            return;
        }
        var length = Object.Get<Label>()?.Text?.CharacterCount ?? 0;
        _elapsed += dt;
        if (_elapsed < StepSeconds)
            return;
        _elapsed -= StepSeconds;
        Index = (Index + 1) % (length + 1);
    }

    void Restart()
    {
        Index = 0;
        _elapsed = 0;
    }
}
