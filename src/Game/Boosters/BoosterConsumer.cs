using Game.Boosters.UI;
using Kernel.Boosters;
using Kernel.Configs;
using Kernel.Conveyor;
using Kernel.Level;
using Kernel.Session;
using Kernel.View;

namespace Game.Boosters;

/// <summary>Runs a booster as a move of the level, and spends it only if the move was made.</summary>
sealed class BoosterConsumer(
    BalanceConfig balance,
    LevelModel level,
    ViewManager views,
    ConveyorMotor motor,
    IFeatureProcessor processor,
    GameplayPicker picker,
    ItemManager items,
    ItemTracker tracker,
    EventDispatcher dispatcher,
    DependencyContainer services
) : IItemConsumer
{
    /// <summary><c>null</c> in game modes without free boosters.</summary>
    [Inject(Optional = true)]
    readonly FreeTrickManager? _freeTricks = null;

    bool CanRescueFullConveyor => level.Locked is LockedValue.None or LockedValue.LoseHard;

    public IItemConsumeResult TryApplyItem(ItemReference item)
    {
        if (
            balance.Helpers.FirstOrDefault(info => info.HelperReference == item)
            is not { HelperParams: { } parameters } info
        )
            return HelperConsumeResult.None;
        var hints = parameters as IHintHelperParams;
        return services.Create(parameters.Type, info) switch
        {
            AutoFillHelperModel request => ActivateAutoFill(request, item, hints),
            StorageHelperModel request => ActivateStorage(request, item, hints),
            ConveyorSlotHelperModel request => ActivateConveyorSlot(request, item, hints),
            _ => HelperConsumeResult.None,
        };
    }

    static HelperConsumeResult Refuse(IHintHelperParams? hints, string reason) =>
        new(ResultType.Failure, hints != null && hints.TryGetHint(reason, out var key) ? key : "");

    static Transaction Spending(ItemReference item) =>
        new(TransactionType.Game, new ConsumablePack(item, -1), TransactionSource.LEVEL_USE);

    [Inject]
    void InitializeItemConsumer(IItemConsumptionController controller) => controller.RegisterConsumer(this);

    HelperConsumeResult ActivateAutoFill(AutoFillHelperModel request, ItemReference item, IHintHelperParams? hints)
    {
        if (level.Locked is not (LockedValue.None or LockedValue.LoseSoft))
            return HelperConsumeResult.Failure;
        if (picker.PickResult is not { HasAims: true, Value: { } container })
            return Refuse(hints, HelperHint.NoTargets);
        request.Container = container;
        return CheckItem(item) && processor.Process(request) ? ApplyItem(item) : HelperConsumeResult.Failure;
    }

    HelperConsumeResult ActivateStorage(StorageHelperModel request, ItemReference item, IHintHelperParams? hints)
    {
        if (!CanRescueFullConveyor || !CheckItem(item))
            return HelperConsumeResult.Failure;
        if (!level.StorageContainerModel.CanActivateStorage)
            return Refuse(hints, HelperHint.NoEmptyStorage);
        return processor.Process(request) ? ApplyItem(item) : Refuse(hints, HelperHint.NoTargets);
    }

    HelperConsumeResult ActivateConveyorSlot(
        ConveyorSlotHelperModel request,
        ItemReference item,
        IHintHelperParams? hints
    )
    {
        if (!CanRescueFullConveyor || !CheckItem(item) || views.Animations.AnimationsGraph.IsLocked(motor))
            return HelperConsumeResult.Failure;
        if (!processor.Process(request))
            return Refuse(hints, HelperHint.NoTargets);
        views.Sounds.Play(SoundType.TrickUse);
        ConveyorSlotProjectile.Launch(views, services.Get<IFlySystem>(), item).Forget();
        return ApplyItem(item);
    }

    bool CheckItem(ItemReference item) =>
        _freeTricks?.IsFreeTrickAvailable(item) == true || items.Check(Spending(item));

    HelperConsumeResult ApplyItem(ItemReference item)
    {
        if (_freeTricks?.TryApplyFreeTrick(item) == true)
        {
            dispatcher.Dispatch(new HelperEvent(HelperEvent.APPLIED, item));
            tracker.TrackFree(item, TransactionSource.LEVEL_USE);
        }
        else
            items.Apply(Spending(item));
        return HelperConsumeResult.Success;
    }
}
