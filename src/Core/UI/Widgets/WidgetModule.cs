namespace Core.UI;

/// <summary>A HUD module that pops in when added and shrinks away when the HUD hides.</summary>
public abstract class WidgetModule<TInjection> : UIModule<TInjection>
    where TInjection : class, IUIModuleInjection
{
    /// <summary>The states and flag by which a <see cref="StateAnimator"/> replaces the default look.</summary>
    public const string HUD_SHOW = "HUD_Appear",
        HUD_HIDE = "HUD_Hide",
        LOCK = "Locked";

    const float LockedAlpha = 0.55f,
        AppearSeconds = 0.3f,
        HideSeconds = 0.2f;

    [Inject]
    readonly Loop _loop = null!;

    [Inject]
    readonly IGameStateManager _states = null!;

    /// <summary>Whether the module plays its own entrance instead of the default one.</summary>
    protected bool IsAppearing { get; set; }

    /// <summary>Whether the module is locked, which dims it and disables its animations.</summary>
    protected bool IsLocked { get; private set; }

    protected virtual void SetLock(bool isLocked)
    {
        IsLocked = isLocked;
        if (Object.Get<StateAnimator>() is { } animator)
            animator.SetBool(LOCK, isLocked);
        else
            Content.Alpha = isLocked ? LockedAlpha : 1;
    }

    protected override void Enabled()
    {
        // What replaces a loading screen must not be half-empty.
        if (!IsAppearing && !IsLocked && _loop != null)
            Animate(HUD_SHOW, 0, 1, _states.IsSwitching ? 0 : AppearSeconds, Ease.OutBack);
    }

    protected override void Disabled() => IsAppearing = false;

    [EventHandler(HUDEvent.HIDE_INITIATION)]
    void OnHide()
    {
        if (!IsLocked && IsActive)
            Animate(HUD_HIDE, 1, 0, HideSeconds, Ease.InQuad);
    }

    void Animate(string state, float from, float to, float seconds, Func<float, float> ease)
    {
        if (Object.Get<StateAnimator>() is { } animator && animator.Has(state))
        {
            animator.Play(state);
            return;
        }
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
public abstract class WidgetModule : WidgetModule<IUIModuleInjection>;
