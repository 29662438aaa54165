using Newtonsoft.Json.Linq;

namespace Editor.Clipboard;

static class RecordCopies
{
    /// <summary>
    /// Returns a copy with the same ids that shares nothing with the record. It leaves out what ties the record to other
    /// objects: what it covers, a generator's containers, and the hidden state of a mystery or a box. Ropes, lids and
    /// flipping pairs are nothing but ties, and give <c>null</c>.
    /// </summary>
    public static T? Clone<T>(this T record)
        where T : class, ILevelRecord
    {
        if (record is ContainerRopeData or FlippingContainerData or LinkedLidBlockerData or LinkedLidConnectionData)
            return null;
        var copy = (T)JObject.FromObject(record).ToObject(record.GetType())!;
        switch (copy)
        {
            case ContainerData container:
                container.CoveredIds.Clear();
                container.SegmentIds.Clear();
                container.Generator = false;
                break;
            case GeneratorData generator:
                generator.Containers.Clear();
                for (var i = 0; i < generator.SpawnAreas.Count; i++)
                    generator.SpawnAreas[i] = new() { Direction = generator.SpawnAreas[i].Direction };
                break;
            case BlockMysteryData mystery:
                mystery.Hidden = false;
                break;
            case BlockBoxData box:
                box.Hidden = false;
                break;
        }
        return copy;
    }
}

/// <summary>Detached copies of some objects, of their slots and of the features on both.</summary>
sealed class CopiedObjects
{
    public CopiedObjects(LevelRecords records, IEnumerable<ObjectData> selection)
    {
        foreach (var record in selection)
        {
            if (record is not (ContainerData or GeneratorData or FigureGeneratorData))
            {
                Log.Warning($"[LevelData] Invalid object data type {record.GetType().Name}");
                continue;
            }
            Copy(record, RootObjects);
            records.Level.SlotsOf(record).ForEach(slot => Copy(slot, ChildObjects));
        }

        void Copy(ObjectData record, List<ObjectData> list)
        {
            list.Add(record.Clone()!);
            Features.AddRange(
                records.OwnedBy(record.ID).OfType<FeatureOwnerData>().Select(Clone).OfType<FeatureOwnerData>()
            );
        }

        static FeatureOwnerData? Clone(FeatureOwnerData feature) => feature.Clone();
    }

    public List<ObjectData> RootObjects { get; } = [];
    public List<ObjectData> ChildObjects { get; } = [];
    public List<FeatureOwnerData> Features { get; } = [];

    /// <summary>The mean position of the objects.</summary>
    public Vector2 Center =>
        RootObjects.Aggregate(Vector2.Zero, static (sum, root) => sum + root.GetPosition()) / RootObjects.Count;

    /// <summary>Adds new copies with fresh ids to the level, and returns those of the objects.</summary>
    public List<ObjectData> AddTo(LevelEdit edit)
    {
        var ids = new Dictionary<int, int>();
        var roots = RootObjects.ConvertAll(root => edit.Add(Renew(root)));
        foreach (var slot in ChildObjects.Select(Renew))
        {
            if (slot is ContainerSlotData cell)
                cell.OwnerID = ids[cell.OwnerID];
            else if (slot is FigGeneratorSlotData queued)
                queued.OwnerId = ids[queued.OwnerId];
            edit.Add(slot);
        }
        foreach (var feature in Features.Select(Renew))
        {
            feature.OwnerID = ids[feature.OwnerID];
            feature.InnerBlock()?.OwnerID = feature.OwnerID;
            if (feature is HalfLockerContainerData locker)
                (locker.LeftSlotID, locker.RightSlotID) = (
                    ids.GetValueOrDefault(locker.LeftSlotID),
                    ids.GetValueOrDefault(locker.RightSlotID)
                );
            edit.AddFeature(feature);
        }
        return roots;

        T Renew<T>(T record)
            where T : class, ILevelRecord
        {
            var copy = record.Clone()!;
            copy.ID = ids[record.ID] = edit.Level.GetNextInstanceId();
            return copy;
        }
    }
}
