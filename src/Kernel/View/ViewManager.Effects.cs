using System.Numerics;
using Core.Animators;
using Kernel.Animations;
using Kernel.Boosters;
using Kernel.Configs;
using Kernel.Level;

namespace Kernel.View;

public sealed partial class ViewManager
{
    [Inject]
    readonly UIManager _ui = null!;

    /// <summary><c>null</c> in the editor and its preview.</summary>
    [Inject(Optional = true)]
    readonly IInGameEmotionManager? _emotions = null;

    [Inject]
    readonly BalanceConfig _balance = null!;
    readonly Dictionary<Type, Stack<EffectView>> _effects = [];
    readonly List<(IRendererHighlight View, bool Before)> _highlighted = [];

    /// <summary>Depth of the highest layer that is in play.</summary>
    public float TopLayer =>
        LayerHeight
        * (level.FogEnabled ? Math.Min(level.MaxVisibleLayer, level.MaxLevelLayerIndex) : level.EdgeLevelLayerIndex);

    /// <summary>Returns a depth in front of all layers and of <paramref name="z"/>.</summary>
    public float GetLayerMaxPosition(float z = 0) => -(Math.Max(TopLayer, MathF.Abs(z)) + LayerHeight / 2);

    /// <summary>Returns a depth in front of all layers.</summary>
    public float GetTopLayerPosition() => GetLayerMaxPosition();

    /// <summary>Converts a position in the level to a point of the view, in design units.</summary>
    public Vector2 WorldToUIPos(Vector3 position) => Scene.View.ToViewPoint(position);

    /// <summary>Converts a point of the view to a position in the level.</summary>
    public Vector3 UIToWorld(Vector2 point) => Scene.View.ToWorld(point);

    /// <summary>Turns an object upright, whatever the rotation of its parents.</summary>
    public void LookAtCamera(SceneObject o) => o.Rotation = Quaternion.Conjugate(o.Parent!.WorldPose().Rotation);

    /// <summary>Creates an element on the overlay canvas. Returns <c>null</c> between scenes.</summary>
    public T? CreateObject<T>()
        where T : Element, new()
    {
        if (_ui.GetCanvasTransform(UILayer.Overlay) is not { } overlay)
            return null;
        var element = new T();
        overlay.Add(element);
        return element;
    }

    /// <summary>Initializes an effect with its data and plays it.</summary>
    /// <param name="angle">The counter-clockwise rotation in degrees.</param>
    public Task PlayEffect<T>(Vector3 position, IEffectContext context, float angle = 0)
        where T : EffectView, IInitializableEffectView, new() =>
        PlayEffect<T>(position, effect => effect.Initialize(context), angle);

    /// <summary>Plays the effect whose class a configuration names. An unknown name plays nothing.</summary>
    public Task PlayEffect(string name, Vector3 position, IEffectContext context) =>
        ReflectionUtils.GetAllTypesOf<EffectView>().FirstOrDefault(type => type.Name == name) is { } found
            ? PlayEffect(found, position, effect => (effect as IInitializableEffectView)?.Initialize(context), 0)
            : Task.CompletedTask;

    /// <summary>Plays an effect in front of a position. The effect is hidden afterwards even if it throws.</summary>
    public Task PlayEffect<T>(Vector3 position, Action<T>? prepare = null, float angle = 0)
        where T : EffectView, new() => PlayEffect(typeof(T), position, effect => prepare?.Invoke((T)effect), angle);

    async Task PlayEffect(Type type, Vector3 position, Action<EffectView> prepare, float angle)
    {
        if (!_effects.TryGetValue(type, out var free))
            _effects[type] = free = new();
        if (!free.TryPop(out var effect))
        {
            effect = (EffectView)Activator.CreateInstance(type)!;
            effect.Random = random;
            Scene.Field.AddChild(type.Name).Add(effect);
        }
        effect.Object.Position = position with { Z = GetLayerMaxPosition(position.Z) };
        effect.Object.Angle = angle;
        effect.Object.IsActiveSelf = true;
        try
        {
            prepare(effect);
            await effect.Play();
        }
        finally
        {
            if (!effect.IsDestroyed)
            {
                effect.Object.IsActiveSelf = false;
                free.Push(effect);
            }
        }
    }

    public void ShowInGameEmotion(InGameEmotionTriggerType trigger, IAnimationTarget target) =>
        _emotions?.TryShow(new(trigger, target));

    public void PlayHaptic(HapticType type) => _haptics.Play(type);

    /// <summary>Shows or hides the red frame around the screen.</summary>
    /// <param name="marker">Identifies the caller. The frame stays until every marker is switched off.</param>
    public void ActivateAlertMode(bool state, string marker) =>
        _dispatcher.Dispatch(new RedFrameEvent(state ? RedFrameEvent.ACTIVATE : RedFrameEvent.DEACTIVATE, marker));

    public void ResetAlertMode() => _dispatcher.Dispatch(new RedFrameEvent(RedFrameEvent.RESET));

    /// <summary>Fades the level out before the next one replaces it.</summary>
    public async Task PlaySeamlessDisappear(CancellationToken ct = default)
    {
        if (Scene == null)
            return;
        Clock?.Stop();
        Animations.AnimationsGraph.ClearGraph();
        var config = level.ViewConfig;
        await loop.Play(
            config.SeamlessFallOutDuration,
            t => Scene.View.Alpha = 1 - t,
            config.SeamlessFallOutCurve.At,
            ct
        );
    }

    public async Task PlaySeamlessAppear(CancellationToken ct = default)
    {
        var config = level.ViewConfig;
        if (Scene != null)
            await loop.Play(
                config.SeamlessFallInDuration,
                t => Scene.View.Alpha = t,
                config.SeamlessFallInCurve.At,
                ct
            );
    }

    /// <summary>Asks the button of a booster, named by the class of its parameters, to draw attention to itself.</summary>
    public void ActivateHelperReact(Type helper)
    {
        if (_balance.HelpersLib.GetValueOrDefault(helper) is { } item)
            _dispatcher.Dispatch(new ItemHelperEvent(ItemHelperEvent.REACT, item));
    }

    /// <summary>Highlights the targets that a booster may pick.</summary>
    public void ActivateAvailablePickBlocks(IReadOnlyDictionary<IGraphModel, bool> targets)
    {
        _highlighted.Clear();
        foreach (var (model, state) in targets)
        {
            if (!TryGetView(model, out var found) || found is not IRendererHighlight view)
                continue;
            _highlighted.Add((view, view.CurrentState));
            view.SetHighlight(state);
        }
    }

    public void DeactivateAvailablePickBlocks()
    {
        foreach (var (view, before) in _highlighted)
            view.SetHighlight(before);
        _highlighted.Clear();
    }
}
