using Engine.Graphics;
using Game.Meta.LiveOps;
using Game.Widgets;

namespace Game.Events.LavaQuest;

/// <summary>The slots of the event's own windows, which are also the contexts of its injections.</summary>
static class LavaQuestRoots
{
    public const string Chest = "LQ-chest";
    public const string RewardChest = "LQ-chest_reward";
    public const string Foreground = "LQ-foreground";
}

sealed class LavaQuestInjectionModel(LavaQuestModel lava, string key, string rootID, int order)
    : UIModuleInjection(key, rootID, lava.ID, order)
{
    public LavaQuestModel EventModel => lava;

    /// <summary>The stage to show; at first the current one.</summary>
    public int Stage { get; set; } = lava.CurrentState.Stage;
}

/// <summary>A stage's chest and pot on a stone.</summary>
sealed class LavaQuestChestInjection : UIModule<LavaQuestInjectionModel>
{
    readonly LavaQuestMainPrizeView _prize = new() { Place = Place.At(0.5f, 0, 350, 376, 0, 80) };

    protected override Element Build() =>
        new Element
        {
            new Picture(LavaArt.Stone(passed: false)) { Place = Place.At(0.5f, 0, 460, 280, 0, -60) },
            _prize,
        };

    protected override Task OnInitialize(CancellationToken ct)
    {
        _prize.Show(Injection.EventModel, Injection.Stage);
        return Task.CompletedTask;
    }
}

/// <summary>A stage's chest, which the reward window opens.</summary>
sealed class LavaQuestRewardChestInjection : UIModule<LavaQuestInjectionModel>, IRewardIconView
{
    IRewardIconView Chest => Modules.Get<IRewardIconView>().First();

    public Task Show(CancellationToken ct) => Chest.Show(ct);

    public Task Open(CancellationToken ct) => Chest.Open(ct);

    public Task Hide(CancellationToken ct) => Chest.Hide(ct);

    protected override Element Build() => new UIModuleRoot(RewardScreen.IconRoot, new Element());

    protected override Task OnInitialize(CancellationToken ct) =>
        Modules.Inject(new RewardChestInjection(Injection.EventModel.Visual.GetChest(Injection.Stage)), ct);
}

/// <summary>Says with how many others the last pot was shared.</summary>
sealed class LavaQuestLabelInjection : UIModule<LavaQuestInjectionModel>
{
    readonly Label _descriptionText = new(TextKind.Value);

    protected override Element Build() => _descriptionText;

    protected override Task OnInitialize(CancellationToken ct)
    {
        _descriptionText.Set("lavaquest.reward.desc2", Injection.EventModel.CurrentState.LastParticipantsNumber - 1);
        return Task.CompletedTask;
    }
}

/// <summary>Shows on the lose screen how far the round has come.</summary>
sealed class LavaQuestLoseScreenStateInjection : UIModule<LavaQuestInjectionModel>
{
    readonly Picture _chest = new() { FixedSize = new(104) };
    readonly Label _description = new() { Side = Side.Start, Grow = 1 },
        _level = new(TextKind.Heading);

    protected override Element Build()
    {
        var row = new Inlay { Padding = new(24, 10), Place = Place.Fill(0, 6, 0, 6) };
        row.Add([_chest, _description, _level]);
        return row;
    }

    protected override Task OnInitialize(CancellationToken ct)
    {
        var lava = Injection.EventModel;
        _chest.Sprite = RewardChestView.SpriteOf(lava.Visual.GetChest(lava.CurrentState.Stage));
        _description.Set("lavaquest.lose.desc", new LocalizationText("lavaquest.start.header"));
        _level.SetLiteral("{0}/{1}", lava.CurrentState.PlayerScore, lava.CurrentStage.MaxLevels);
        return Task.CompletedTask;
    }
}

/// <summary>Offers a round, shows the level that the player is on, or counts a cooldown down. It is dimmed while offline.</summary>
sealed class LavaQuestWidget : FeatureWidget<LavaQuestModel>
{
    [Inject]
    readonly WindowManager _windows = null!;

    readonly Picture _medal = new(EventArt.Rosette(Toy.Brass)) { Place = Place.At(1, 1, 72, 72, 8, 4) };
    readonly Label _levelText = new() { Style = new(38, true), Ink = Toy.Brass.Ink };

    /// <summary>The end of the last cooldown that needs no tooltip any more.</summary>
    long _explainedCooldown;

    protected override LocalizationText? Caption =>
        Feature is { IsDue: false, IsOnCooldown: false, Record.Started: false }
            ? new("main.hud.lavaquest.timer")
            : base.Caption;
    protected override long Countdown => Feature.IsOnCooldown ? Feature.CountdownCooldown : Feature.Countdown;

    public void ShowTooltip(LocalizationText text) =>
        Tooltips.Show(TooltipModel.CreateTextTooltip(new(Face, TooltipPosition.Below) { MaxWidth = 1200 }, text));

    protected override Task OnInitialize(CancellationToken ct)
    {
        _explainedCooldown = ((LavaQuestModel)Injection.Feature).Record.CooldownEndDate;
        return base.OnInitialize(ct);
    }

    protected override BaseWidgetFace CreateFace()
    {
        _medal.Add(_levelText);
        return new WidgetFace(EventLook.Lava.Tone, LavaArt.Emblem) { _medal };
    }

    protected override void Refresh()
    {
        var isResting = Feature.IsOnCooldown;
        Face.EndingSeconds = isResting ? 0 : TimeMachine.HOUR_IN_S;
        base.Refresh();
        SetLock(!Device.IsNetworkReachable);
        ((WidgetFace)Face).Show(isResting ? Theme.Steel : EventLook.Lava.Tone, ((WidgetFace)Face).Emblem.Sprite);
        _medal.Object.IsActiveSelf = Feature.Record.Started && !isResting;
        _levelText.SetLiteral("{0}", Math.Min(Feature.LastViewedState.PlayerScore + 1, Feature.PlayedStage.MaxLevels));
        if (!isResting || _explainedCooldown == Feature.Record.CooldownEndDate || _windows.IsAnyShown)
            return;
        _explainedCooldown = Feature.Record.CooldownEndDate;
        ShowTooltip(new("main.hud.lavaquest.tooltip.cd"));
    }

    [EventHandler(LavaQuestEvent.WIDGET_REFRESH)]
    void OnStateChanged()
    {
        if (Feature is { IsDisposed: false })
            Refresh();
    }
}
