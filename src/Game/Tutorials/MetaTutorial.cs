using Engine.Graphics;
using Game.Tutorials.UI;

namespace Game.Tutorials;

/// <summary>A tutorial outside a level, with a veil and text hints.</summary>
public abstract class MetaTutorial<TConfig> : TutorialScript<TConfig>
    where TConfig : TutorialScriptConfig
{
    /// <summary>The text with which locked buttons answer during a tutorial.</summary>
    protected const string LockMessage = "main.hud.alert.tutorial";

    [Inject]
    protected readonly TutorialVeilController TutorialVeilController = null!;

    [Inject]
    protected readonly TutorialNoticeController NoticeController = null!;

    bool _isVeilClicked;
    TutorialNoticeModel? _notice;

    protected override bool CanRun => true;

    /// <inheritdoc cref="TutorialNoticeModel.HeaderHeight"/>
    protected virtual float HeaderHeight => 0;
    protected TutorialVeilModel? VeilModel { get; set; }

    /// <summary>Shows a veil with the named elements lifted above it, until the result is disposed.</summary>
    protected IDisposable ShowVeil(params string[] lifted)
    {
        var veil = new TutorialVeilModel(lifted, tapToContinue: false) { OnClick = OnVeilClick };
        VeilModel = TutorialVeilController.Show(veil);
        return new Disposable(() => TutorialVeilController.Hide(veil));
    }

    /// <summary>Shows a hint for as long as a task runs.</summary>
    protected Task TextHintStep(string key, object[] parameters, TutorialNoticePlace place, Task task) =>
        TextHintStep(key, parameters, place, iconSet: null, task);

    /// <summary>Shows a hint with icons in its text for as long as a task runs.</summary>
    protected async Task TextHintStep(
        string key,
        object[] parameters,
        TutorialNoticePlace place,
        IReadOnlyDictionary<string, Sprite>? iconSet,
        Task task
    )
    {
        using var notice = new TutorialNoticeModel(key, parameters, nameof(MetaTutorialNotice), place)
        {
            IconSet = iconSet,
            IsAsideInWideView = place != TutorialNoticePlace.Bottom,
            HeaderHeight = HeaderHeight,
        };
        _notice = notice;
        NoticeController.ShowNext(notice).Forget();
        await task;
    }

    /// <summary>Waits for a click on the veil or on the close button of the step's hint.</summary>
    protected async Task WaitVeilClick(CancellationToken ct)
    {
        _isVeilClicked = false;
        _notice = null;
        using var keys = OnContinueKey(OnVeilClick);
        await Loop.Until(() => _isVeilClicked || _notice is { IsHideRequested: true }, ct);
    }

    protected void OnVeilClick() => _isVeilClicked = true;

    protected async Task WaitAnyTap(CancellationToken ct)
    {
        var isTapped = false;
        using var keys = OnContinueKey(() => isTapped = true);
        Loop.Input.Pointer += OnPointer;
        try
        {
            await Loop.Until(() => isTapped, ct);
        }
        finally
        {
            Loop.Input.Pointer -= OnPointer;
        }

        void OnPointer(PointerEvent e) => isTapped |= e is { Kind: PointerKind.Down, Button: MouseButton.Left };
    }

    /// <summary>Calls back for the keys that stand in for a click. Escape does not close the window below.</summary>
    Disposable OnContinueKey(Action pressed)
    {
        var back = Loop.Input.OnBack(pressed);
        Loop.Input.Pressed += OnKey;
        return new(() =>
        {
            back.Dispose();
            Loop.Input.Pressed -= OnKey;
        });

        void OnKey(Key key)
        {
            if (key is Key.Enter or Key.Space)
                pressed();
        }
    }
}
