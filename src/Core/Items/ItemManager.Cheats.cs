namespace Core.Items;

/// <summary>Debug controls for the balances of each provider.</summary>
public sealed partial class ItemManager : ICheatProvider
{
    public int Priority => 4;

    public IEnumerable<CheatList> Cheats
    {
        get
        {
            if (_providers.Count == 0)
                yield break;
            var shown = new CheatItem.Container(BuildCheats(_providers[^1]));
            var choice = new CheatItem.Dropdown(
                _providers.Select(provider => provider.Name),
                _providers[^1].Name,
                Choose
            );
            yield return new CheatList("Items", 0, choice, shown);

            string Choose(string name)
            {
                if (_providers.Find(provider => provider.Name == name) is { } chosen)
                    shown.Update(BuildCheats(chosen));
                return name;
            }
        }
    }

    IEnumerable<CheatItem> BuildCheats(IItemProvider provider)
    {
        var rows = new List<CheatItem>();
        foreach (var item in provider.Items)
        {
            if (provider.Consumable.Contains(item))
                rows.AddRange(
                    new CheatItem.Text(Transcribe(item) ?? ""),
                    new CheatItem.IncrementInt(
                        Get<ConsumablePack>(item).Amount,
                        value => ChangeConsumable(item, value),
                        1,
                        5
                    )
                );
            if (provider.Unlimited.Contains(item))
                rows.AddRange(
                    new CheatItem.Text($"Unlimited {Transcribe(item)}"),
                    new CheatItem.IncrementInt(
                        (int)Get<UnlimitedPack>(item).Period,
                        value => ChangeUnlimited(item, value),
                        60,
                        300
                    )
                );
            if (provider.Permanent.Contains(item))
                rows.AddRange(new CheatItem.Text($"Permanent {Transcribe(item)}"), PermanentRow(item));
        }
        return [new CheatItem.GroupV(rows)];
    }

    /// <summary>Sets the amount if it is valid and returns the resulting balance.</summary>
    int ChangeConsumable(ItemReference item, int value)
    {
        Change(new ConsumablePack(item, value - Get<ConsumablePack>(item).Amount));
        return Get<ConsumablePack>(item).Amount;
    }

    int ChangeUnlimited(ItemReference item, int seconds)
    {
        Change(new UnlimitedPack(item, seconds - Get<UnlimitedPack>(item).Period));
        return (int)Get<UnlimitedPack>(item).Period;
    }

    void Change(IPack pack) => Apply(new(TransactionType.Game, pack, TransactionSource.ADMIN));

    /// <summary>Builds controls that set the status directly, since a pack cannot revoke ownership.</summary>
    CheatItem.GroupH PermanentRow(ItemReference item)
    {
        var before = Get<PermanentPack>(item);
        var acquired = new CheatItem.Checkbox("Acquired", before.Status.HasFlag(PermanentStatus.Acquired), isOn =>
            isOn
        );
        var obtained = new CheatItem.Checkbox("Obtained", before.Status.HasFlag(PermanentStatus.Obtained), isOn =>
            isOn
        );
        return new(acquired, obtained, new CheatItem.Button(">", () =>
            {
                if (!ForceSetStatus(item, PermanentPack.Join(acquired.Value, obtained.Value)))
                    return CheatAction.None;
                var now = Get<PermanentPack>(item);
                dispatcher.Dispatch(new ItemEvent(before, now));
                dispatcher.Dispatch(new TransactionEvent(new(TransactionType.Game, now, TransactionSource.ADMIN)));
                return CheatAction.None;
            }));
    }
}
