namespace Core.UI;

/// <summary>Shows one notice at a time.</summary>
public sealed class NoticeController(Loop loop) : UIController<NoticeModel>
{
    static readonly AudioReference Sound = new("sounds/notice");

    [Inject]
    readonly IAudioManager _audio = null!;
    NoticeModel? _current;

    bool IsBusy => _current is { IsDestroyed: false, HideCompletion.IsDone: false };

    /// <summary>
    /// Hides the current notice, then shows this one. <see cref="UIController{T}.Show"/> would drop it instead.
    /// </summary>
    public async Task<T> ShowNext<T>(T model)
        where T : NoticeModel
    {
        var before = IsBusy ? _current : null;
        _current = null;
        if (before != null)
        {
            try
            {
                Hide(before);
                await before.HideCompletion;
                await loop.NextFrame();
            }
            catch (OperationCanceledException) { }
        }
        return Show(model);
    }

    protected override void ShowInternal(NoticeModel model)
    {
        if (IsBusy)
        {
            model.Destroy();
            return;
        }
        _current = model;
        base.ShowInternal(model);
    }

    protected override void ShowInitiation(NoticeModel model, IUIComponent component) => _audio.PlaySound(Sound);
}
