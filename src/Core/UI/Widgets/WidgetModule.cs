namespace Core.UI;

/// <summary>A HUD module that pops in when added and shrinks away when the HUD hides.</summary>
public abstract class WidgetModule<TInjection> : UIModule<TInjection>
    where TInjection : UIModuleInjection
{
    const float AppearSeconds = 0.3f,
        HideSeconds = 0.2f;

    [Inject]
    readonly Loop _loop = null!;

    /// <summary>Whether the module plays its own entrance instead of the default one.</summary>
    protected bool IsAppearing { get; set; }

    /// <summary>Whether the module is locked, which disables its animations.</summary>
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
