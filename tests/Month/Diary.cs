using Core.Items;
using Game.Items;
using Game.Tutorials;

namespace Month;

/// <summary>Records what the player meets over all visits, and checks the coins against their transactions.</summary>
sealed class Diary
{
    readonly HashSet<string> _payments = [];
    int? _coins;

    public List<string> Complaints { get; } = [];

    /// <summary>The windows that were shown and the tutorials that were completed.</summary>
    public SortedSet<string> Met { get; } = [];

    public IEnumerable<string> NotMet =>
        ReflectionUtils
            .GetAllTypesOf<IWidgetController>()
            .Concat(ReflectionUtils.GetAllTypesOf<ITutorialScript>())
            .Where(type =>
                !type.IsAbstract
                && (type.IsAssignableTo(typeof(ITutorialScript)) || type.IsAssignableTo(typeof(IUIComponent)))
            )
            .Select(type => type.Name)
            .Except(Met)
            .Order();

    /// <summary>The names of the windows of this visit, in the order in which they opened.</summary>
    public List<string> Windows { get; } = [];

    /// <summary>How often each control was pressed.</summary>
    public Dictionary<string, int> Presses { get; } = [];

    /// <summary>The level on the play button at the end of the last visit.</summary>
    public int Level { get; set; }

    /// <summary>Whether the game has been killed. What it still pays while it is torn down is never saved.</summary>
    public bool IsKilled { get; set; }

    public void Complain(string complaint)
    {
        if (!Complaints.Contains(complaint))
            Complaints.Add(complaint);
    }

    public void CheckCoins(Player player)
    {
        var coins = player.CountOf(GameItems.Coins);
        // The player may have chosen the server's saved game.
        if (_coins != null && _coins != coins && !Windows.Contains("SynchroWindow"))
            Complain($"The player has {coins} coins, but the transactions add up to {_coins}");
        _coins = coins;
    }

    [EventHandler(TransactionEvent.COMPLETE)]
    void OnTransaction(Transaction transaction)
    {
        if (IsKilled)
            return;
        foreach (var pack in transaction.Packs.OfType<ConsumablePack>())
        {
            if (pack.Reference == GameItems.Coins)
                _coins += pack.Amount;
            if (pack.Amount > 0 && !_payments.Add($"{transaction.Payload} {transaction.Source} {pack}"))
                Complain($"{pack} from {transaction.Source} was paid twice");
        }
    }

    [EventHandler(WindowEvent.SHOW_INITIATION)]
    void OnWindow(Type window)
    {
        Met.Add(window.Name);
        Windows.Add(window.Name);
    }

    [EventHandler(TutorialEvent.COMPLETED)]
    void OnTutorial(TutorialScriptDescriptor descriptor) => Met.Add(descriptor.Config.ScriptType.Name);
}
