/*
 * Extends TestLevel with methods that put blockers, ropes, lids, curtains and other mechanics on
 * its containers. Most of them go through Attach, which gives a feature its ID and owner and
 * stores it in the level's data; relations between containers are then written as IDs. Slots are
 * named by their index within a container, and Slot looks them up. Call these after the containers
 * exist and before the level is loaded. Those that read a position, such as Flipping, Stack and
 * Curtain, use its value at the time of the call.
 */
using System.Numerics;
using Kernel.Blocks;
using Kernel.Containers;
using Kernel.Level;
using Kernel.Mechanics.ContainerBlockers;
using Kernel.Mechanics.Curtains;
using Kernel.Mechanics.FlippingContainers;
using Kernel.Mechanics.HalfLockers;
using Kernel.Mechanics.LinkedLids;
using Kernel.Mechanics.MysteryBlocks;
using Kernel.Mechanics.PairBlockers;
using Kernel.Mechanics.Ropes;
using Kernel.Mechanics.SlidingDoors;
using Kernel.Tests.Level;

namespace Kernel.Tests.Mechanics;

/// <summary>Adds container mechanics to a test level.</summary>
static class ContainerDressing
{
    extension(TestLevel level)
    {
        // The index counts only this container's slots, in the order in which they were added; one
        // out of range throws.
        public ContainerSlotData Slot(ContainerData container, int index) =>
            level.Data.CellSlots.Where(slot => slot.OwnerID == container.ID).ElementAt(index);

        // Owner and ID are set before the feature is stored, and it is returned so that callers
        // can add links or colors to it.
        public T Attach<T>(ObjectData owner, T feature)
            where T : FeatureOwnerData
        {
            feature.ID = level.Data.GetNextInstanceId();
            feature.OwnerID = owner.ID;
            level.Data.AddFeature(feature);
            // Looks for the feature in the data's lists, so that a type without a list fails here
            // at once and not later as a level that lacks the mechanic.
            if (!level.Data.GetAllLists().Any(list => list.Contains(feature)))
                throw new InvalidOperationException($"No list in LevelData.Features takes a {typeof(T).Name}");
            return feature;
        }

        public void Blocker(
            ContainerData container,
            int durability,
            ContainerBlockerSkin skin = ContainerBlockerSkin.Ice
        ) =>
            level.Attach(
                container,
                new ContainerBlockerData
                {
                    Durability = durability,
                    Skin = skin,
                    Size = new(container.Size.X, container.Size.Y, 0),
                }
            );

        // The array holds one color 0 for each lock, so three locks give 0, 0, 0. Key sets no
        // color either and uses the same skin.
        public void Padlock(ContainerData container, int locks) =>
            level
                .Attach(container, new ContainerPairBlockerData { Skin = ContainerPairBlockerSkin.KeyLock })
                .Colors.AddRange(new int[locks]);

        // Adds one entry per color, so a repeated color counts twice. The skin stays at its
        // default, as it does for Scissors.
        public void Cords(ContainerData container, params int[] colors) =>
            level.Attach(container, new ContainerPairBlockerData()).Colors.AddRange(colors);

        public void Key(ContainerData container, int slot) =>
            level.Attach(
                level.Slot(container, slot),
                new ContainerPairKeyData { Skin = ContainerPairBlockerSkin.KeyLock }
            );

        public void Scissors(ContainerData container, int slot, int color) =>
            level.Attach(level.Slot(container, slot), new ContainerPairKeyData { Color = color });

        /// <summary>Ties each container to the next.</summary>
        public void Rope(params ContainerData[] containers)
        {
            // All ends are attached first because a link needs the IDs of both. Rope(a, b, c)
            // links a with b and b with c, so b has two links and the outer ones have one.
            var ends = Array.ConvertAll(containers, container => level.Attach(container, new ContainerRopeData()));
            foreach (var (a, b) in ends.Zip(ends.Skip(1)))
            {
                a.Linked.Add(b.ID);
                b.Linked.Add(a.ID);
            }
        }

        public void Flipping(ContainerData front, ContainerData back)
        {
            // Both sides share one place, so move the front before this call. The links hold
            // container IDs, not feature IDs, and only the front is the master.
            back.Position = front.Position;
            level.Attach(front, new FlippingContainerData { LinkedID = back.ID, Master = true });
            level.Attach(back, new FlippingContainerData { LinkedID = front.ID });
        }

        public void Lid(ContainerData container, params ContainerData[] antennas)
        {
            var lid = level.Attach(container, new LinkedLidBlockerData());
            foreach (var owner in antennas)
            {
                // A container that already serves another lid keeps its one connection, which then
                // lists both lids. Lid and connection refer to each other, so both lists have to
                // be filled.
                var connection = level.Data.LinkedLidConnections.Find(other => other.OwnerID == owner.ID)
                    ?? level.Attach(owner, new LinkedLidConnectionData());
                connection.LidIds.Add(lid.ID);
                lid.Links.Add(connection.ID);
            }
        }

        public void HalfLocker(ContainerData container, int firstSlot, int lastSlot) =>
            level.Attach(
                container,
                new HalfLockerContainerData
                {
                    LeftSlotID = level.Slot(container, firstSlot).ID,
                    RightSlotID = level.Slot(container, lastSlot).ID,
                }
            );

        /// <summary>Adds a door, and a button to every conveyor slot.</summary>
        public void Door(ContainerData container, int buttons)
        {
            level.Attach(container, new SlidingDoorData { Buttons = buttons });
            // Starting at the present count keeps a second door from adding the buttons again. The
            // owner is the index of a conveyor slot, not an ID: four slots give owners 0 to 3.
            // AmountSlots should be final by then.
            for (var i = level.Data.ConveyorButtons.Count; i < level.Data.AmountSlots; i++)
                level.Data.ConveyorButtons.Add(new() { ID = level.Data.GetNextInstanceId(), OwnerID = i });
        }

        /// <summary>Hangs a curtain one layer above some containers.</summary>
        public CurtainData Curtain(ContainerData[] covered, params (int Color, int Count)[] targets)
        {
            // Joins the containers' rectangles into one that encloses them all. At least one
            // container is needed, since Aggregate throws on an empty sequence.
            var area = covered
                .Select(container => new ContainerModel(container).CreateRect2D(false).ToBounds())
                .Aggregate((a, b) => a.Encapsulate(b));
            var curtain = new CurtainData
            {
                ID = level.Data.GetNextInstanceId(),
                Position = area.Center.AsVector2(),
                Size = area.Size.AsVector2() + new Vector2(0.35f, 0.1f),
                Layer = 1 - (int)covered[0].Position.Z,
            };
            curtain.CoveredIds.AddRange(covered.Select(container => container.ID));
            curtain.Targets.AddRange(
                targets.Select(target => new CurtainTargetData
                {
                    Color = target.Color,
                    Count = target.Count,
                    Shape = target.Color < 0 ? BlockShape.Count : BlockShape.Box,
                })
            );
            level.Data.Curtains.Add(curtain);
            return curtain;
        }

        /// <summary>Puts a container on top of another.</summary>
        public void Stack(ContainerData top, ContainerData below)
        {
            // The small shift leaves part of the lower container showing, and Z drops by one per
            // level, so a third container ends at -2. Stack from the bottom up, as each position
            // is taken from the one below.
            top.Position = below.Position + new Vector3(0.2f, 0.25f, -1);
            top.CoveredIds.Add(below.ID);
        }

        /// <summary>Makes a container a mystery and conceals the blocks in the given slots.</summary>
        public void Mystery(ContainerData container, params int[] slots)
        {
            container.Mystery = true;
            foreach (var slot in slots.Select(index => level.Slot(container, index)))
            {
                // The slot must hold exactly one block, or Single throws.
                var block = level.Data.BlockColors.Single(block => block.OwnerID == slot.ID);
                // The block moves from the level's list into the mystery feature, so it isn't
                // present twice. It keeps its own ID and owner.
                level.Data.BlockColors.Remove(block);
                level.Attach(slot, new BlockMysteryData { Block = block });
            }
        }
    }
}
