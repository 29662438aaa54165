using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Game.Tutorials.UI;
using Kernel.Animations;
using Kernel.Level;
using Kernel.Restrictions;
using Kernel.View;

namespace Game.Tutorials;

/// <summary>A tutorial inside a level. It can show notices and the hand, and restrict taps.</summary>
public abstract class CoreTutorialScript<TConfig> : TutorialScript<TConfig>
    where TConfig : TutorialScriptConfig
{
    [Inject]
    protected readonly AdvisorController AdvisorController = null!;

    [Inject]
    protected readonly TutorialNoticeController NoticeController = null!;

    [Inject]
    protected readonly LevelModel LevelModel = null!;

    [Inject]
    protected readonly ViewManager ViewManager = null!;

    [Inject]
    protected readonly RestrictionsController RestrictionsController = null!;

    readonly List<IRestriction> _restrictions = [];

    protected bool IsLevelWon => LevelModel.Locked == LockedValue.Win;

    protected override string GetStepAnalyticsId(string stepId) => stepId;

    protected override void TrackStep(string stepId) =>
        TutorialTracker.Track(stepId, new() { { "game_id", LevelModel.GameID } });

    /// <summary>Tests every frame, because a seamless next level disposes the script soon after the win.</summary>
    protected virtual Task WaitLevelWin(CancellationToken ct) => Loop.Until(() => IsLevelWon, ct);

    /// <summary>Shows a notice until the result is disposed or the player closes it.</summary>
    protected IDisposable ShowNotice(string key, TutorialNoticePlace? place = null) =>
        ShowNotice(key, nameof(TutorialNotice), place);

    protected IDisposable ShowNotice(string key, string template, TutorialNoticePlace? place) =>
        ShowNotice(new TutorialNoticeModel(key, [], template, place));

    protected IDisposable ShowNotice(TutorialNoticeModel notice)
    {
        NoticeController.ShowNext(notice).Forget();
        return notice;
    }

    /// <summary>Shows the hand while a condition holds.</summary>
    protected async Task HandAdvisorTask(HandAdvisorModel advisor, Func<bool> condition, CancellationToken ct)
    {
        AdvisorController.Show(advisor);
        try
        {
            await Loop.Until(() => !condition(), ct);
        }
        finally
        {
            AdvisorController.Hide(advisor);
        }
    }

    protected Vector3 WorldToUIPos(Vector3 position) => new(ViewManager.WorldToUIPos(position), 0);

    protected void AddColorRestrictions(IEnumerable<int> colors) =>
        Restrict(colors.Select(color => new ColorRestriction(color)));

    protected void AddColorRestriction(int color) => AddColorRestrictions([color]);

    /// <summary>Allows taps on these slots. While any restriction is in force, all other slots refuse taps.</summary>
    protected void AddSlotRestriction(params IEnumerable<ISlot> slots) =>
        Restrict(slots.Select(slot => new SlotRestriction(slot.ID)));

    protected void ClearRestrictions()
    {
        RestrictionsController.RemoveRestrictions(_restrictions);
        _restrictions.Clear();
    }

    protected bool TryGetObject<TModel, TView>(
        int id,
        [NotNullWhen(true)] out TModel? model,
        [NotNullWhen(true)] out TView? view
    )
        where TModel : ObjectModel
        where TView : GraphObjectView
    {
        view = LevelModel.TryGetObject(id, out model) ? ViewManager.FindView<TView>(model) : null;
        if (view == null)
            model = null;
        return model != null && view != null;
    }

    void Restrict(IEnumerable<IRestriction> restrictions)
    {
        var added = restrictions.ToList();
        _restrictions.AddRange(added);
        RestrictionsController.SetRestrictions(added);
    }
}
