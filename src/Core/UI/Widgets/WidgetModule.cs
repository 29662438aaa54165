namespace Core.UI;

/// <summary>A part of the HUD that a feature brings: comes in with a little jump, and goes before the HUD does.</summary>
public abstract class WidgetModule<TInjection> : UIModule<TInjection>
    where TInjection : UIModuleInjection
{
    const float AppearSeconds = 0.3f,
        HideSeconds = 0.2f;

    [Inject]
    readonly Loop _loop = null!;

    /// <summary>It has a way of its own to come in.</summary>
    protected bool IsAppearing { get; set; }

    /// <summary>Locked, it stays as it is.</summary>
    protected bool IsLocked { get; private set; }

    protected virtual void SetLock(bool isLocked) => IsLocked = isLocked;

    protected override void Enabled()
    {
        if (!IsAppearing && !IsLocked && _loop != null)
            Resize(0, 1, AppearSeconds, Ease.OutBack);
    }

    protected override void Disabled() => IsAppearing = false;

    [EventHandler(HUDEvent.HIDE_INITIATION)]
    void OnHide()
    {
        if (!IsLocked && IsActive)
            Resize(1, 0, HideSeconds, Ease.InQuad);
    }

    void Resize(float from, float to, float seconds, Func<float, float> ease)
    {
        _loop.Tweens.Kill(this);
        _loop.Tweens.Start(
            new Tween(seconds, t => Object.Scale = new(float.Lerp(from, to, t)), ease)
            {
                Target = this,
                IsUnscaled = true,
            }
        );
    }
}

/// <inheritdoc/>
public abstract class WidgetModule : WidgetModule<UIModuleInjection>;
