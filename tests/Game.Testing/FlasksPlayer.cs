using Engine.Testing;
using Game.Events.Flasks;

namespace Game.Testing;

/// <summary>Plays in the open main window of the flasks, with the mouse.</summary>
sealed class FlasksPlayer(HeadlessHost host)
{
    public FlasksModel Flasks => host.Get<FlasksManager>().Models.First();
    public FlasksMainWindow Window => host.Find<FlasksMainWindow>();
    public FlasksShelfEntryRecord[] Shelf => Flasks.CurrentStage!.Shelves[0].Entries;

    /// <summary>The flasks that the empty segments want, from left to right.</summary>
    public List<byte> Solution =>
        [.. Shelf.Where(entry => entry.State == FlasksShelfSegmentState.Default).Select(entry => entry.TargetId)];

    /// <summary>An order in which no flask is right.</summary>
    public List<byte> Mistake => [.. Solution[1..], Solution[0]];

    /// <summary>Clicks flasks of the pool, and returns right after the last click.</summary>
    public void Place(params IEnumerable<byte> ids)
    {
        foreach (var id in ids)
        {
            Rest();
            host.Click(Window.EntriesListView.GetView(id)!);
        }
    }

    public void Rest()
    {
        host.Until(() => !Window.IsInAnimation);
        host.Step(2);
    }

    /// <summary>Follows the start tutorial to its end.</summary>
    /// <param name="look">Called at each of its stops.</param>
    public void FollowTutorial(Action<string>? look = null)
    {
        for (byte id = 1; id <= 4; id++)
        {
            Wait($"place{id}");
            Place(id);
        }
        Tap("full");
        Tap("right");
        Tap("wrong");
        Rest();
        Wait("chest");
        host.Click(host.Find<FlasksStageProgressView>().RewardButton);
        Tap("prizes");
        Tap("counter");
        Tap("alone");
        host.Step(10);

        void Wait(string stop)
        {
            host.Step(70);
            look?.Invoke(stop);
        }

        void Tap(string stop)
        {
            Wait(stop);
            host.Click(new System.Numerics.Vector2(20, 20));
        }
    }
}
