using Kernel.Level;
using Kernel.Mechanics.BlockBoxes;
using Kernel.Mechanics.PlagueFigures;
using Kernel.Moves;
using Kernel.Session;
using Kernel.Tests.Session;
using Kernel.View;

namespace Kernel.Tests.Mechanics;

/// <summary>Shorthands for tests of the block and field mechanics.</summary>
static class FieldSession
{
    extension(TestSession session)
    {
        /// <summary>
        /// Taps the cell with the given index among all cells of its type, and waits for the animations.
        /// </summary>
        public void Take<TSlot>(int index)
            where TSlot : class, IExtractSlot
        {
            var slot = session.Level.GetObjects<TSlot>()[index];
            Assert.True(session.Get<TapHandler>().Tap(slot, default), $"The tap on cell {index} was refused");
            session.Settle();
        }

        public void Settle() => session.Host.Until(() => session.Graph.Describe() == "");

        /// <summary>
        /// Describes all cells of a type in the notation of <see cref="FieldBuilder"/>; "-" means blocked.
        /// </summary>
        public string Describe<TSlot>()
            where TSlot : class, ISlot => string.Join(' ', session.Level.GetObjects<TSlot>().Select(DescribeCell));

        /// <summary>Plays with the <see cref="FieldPlayer"/> until the level is over.</summary>
        public void PlayToEnd()
        {
            for (var frame = 0; !session.IsOver; frame++)
            {
                Assert.True(frame < 20_000, $"Stuck: {Replay.Describe(session.Level)}");
                if (
                    FieldPlayer.Choose(session.Level, session.Get<ViewManager>(), session.Get<TapHandler>()) is { } slot
                )
                    session.Get<TapHandler>().Tap(slot, default);
                session.Host.Step();
            }
        }
    }

    static string DescribeCell(ISlot slot)
    {
        if (slot.Block is not { } block)
            return "_";
        var cover =
            slot.Features.OfType<PlagueFigureModel>().Any() ? "p"
            : block.IsBlocked ? "-"
            : "";
        return (block.Color < 0 ? "?" : $"{block.Color}") + (block is BlockBoxModel ? "b" : "") + cover;
    }
}
