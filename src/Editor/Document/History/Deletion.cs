namespace Editor.Document;

/// <summary>Deletes records together with the ties that other records have to them.</summary>
static class Deletion
{
    /// <summary>
    /// Deletes a record with all that it owns. Ropes, lids, flipping pairs, portals, links, generator queues and the
    /// painter's colors are kept in step. A record that is already gone is ignored.
    /// </summary>
    public static void Delete(this LevelEdit edit, ILevelRecord? record)
    {
        if (record == null || !edit.Records.Contains(record))
            return;
        foreach (var owned in edit.Records.OwnedBy(record.ID).Reverse().ToList())
            edit.Delete(owned);
        edit.Remove(record);
        edit.Untie(record);
    }

    static void Untie(this LevelEdit edit, ILevelRecord record)
    {
        var level = edit.Level;
        if (record.HiddenColor() is { } color)
            edit.RemoveColorFromPainter(color);
        switch (record)
        {
            case ContainerRopeData:
                edit.Forget(record, level.ContainerRopes, static rope => rope.Linked, deleteLoose: true);
                break;
            case LinkedLidConnectionData:
                edit.Forget(record, level.LinkedLidBlockers, static lid => lid.Links, deleteLoose: false);
                break;
            case LinkedLidBlockerData:
                edit.Forget(
                    record,
                    level.LinkedLidConnections,
                    static connection => connection.LidIds,
                    deleteLoose: true
                );
                break;
            case FlippingContainerData side:
                edit.Delete(edit.Records.FeatureOf<FlippingContainerData>(side.LinkedID));
                break;
            case ContainerData:
                edit.Forget(record, level.Generators, static generator => generator.Containers, deleteLoose: false);
                break;
            case GeneratorData generator:
                foreach (var id in generator.Containers)
                    edit.Delete(edit.Records.Find<ContainerData>(id));
                break;
            case ConveyorSegmentData:
                edit.RemovePortalLinks(record.ID);
                foreach (var other in level.ConveyorSegments)
                    edit.SetList(
                        other,
                        other.Links,
                        other.Links.Select(link => link.LinkedId == record.ID ? link with { LinkedId = 0 } : link)
                    );
                break;
        }
    }

    /// <param name="deleteLoose">Whether to delete a holder whose last tie this was.</param>
    static void Forget<T>(
        this LevelEdit edit,
        ILevelRecord gone,
        List<T> holders,
        Func<T, List<int>> tiesOf,
        bool deleteLoose
    )
        where T : class, ILevelRecord
    {
        foreach (var holder in holders.FindAll(holder => tiesOf(holder).Contains(gone.ID)))
        {
            var ties = tiesOf(holder);
            edit.SetList(holder, ties, ties.Where(id => id != gone.ID));
            if (deleteLoose && ties.Count == 0)
                edit.Delete(holder);
        }
    }
}
