using Kernel.Blocks;
using Kernel.Level;
using Kernel.Session;
using Kernel.Tests.Session;
using Kernel.View;

namespace Kernel.Tests.Boosters;

/// <summary>Shorthands and invariants for tests of the boosters.</summary>
static class BoosterSession
{
    extension(TestSession session)
    {
        public bool Use(Booster booster, int? container = null) =>
            new ReplayInput(0, container, booster).UseBooster(session.Level, session.Get<IFeatureProcessor>());

        /// <summary>The colors on the conveyor and then those in the unloader.</summary>
        public string Moving =>
            string.Join(
                ' ',
                session
                    .Level.Conveyor.Slots.Select(slot => slot.Block)
                    .Concat(session.Level.ConveyorUnloaderModel.Queue)
                    .OfType<IBlock>()
                    .Select(block => block.Color)
            );

        /// <summary>The colors in each storage container in use.</summary>
        public string Stored =>
            string.Join(
                '/',
                session.Level.StorageContainerModel.Storage.Select(container =>
                    string.Concat(container.GetBusySlots().Select(slot => slot.Block!.Color))
                )
            );

        /// <summary>Puts new blocks on the first slots of the conveyor, and the rest into the unloader.</summary>
        public void Carry(string colors)
        {
            foreach (var color in colors)
                session.Give(
                    (ObjectModel?)session.Level.Conveyor.Slots.Find(slot => slot.IsEmpty)
                        ?? session.Level.ConveyorUnloaderModel,
                    color - '0'
                );
        }

        public void Give(ObjectModel holder, int color)
        {
            var block = new BlockColorData
            {
                ID = session.Level.GetNextInstanceId(),
                OwnerID = holder.ID,
                Color = color,
            }.ToModel();
            block.IsBlocked = false;
            session.Level.AddFeature(block);
            session.Get<ViewManager>().CreateObjectView(block);
        }

        /// <summary>Counts the blocks beyond those that the containers require. No move may change it.</summary>
        public int CountSurplus()
        {
            var blocks = Holders(session.Level).SelectMany(holder => holder.GetFeatures<IBlock>()).ToList();
            Assert.Equal(
                blocks.Select(block => block.ID).Order(),
                session.Level.GetFeatures<IBlock>().Select(block => block.ID).Order()
            );
            return blocks.Count
                - session
                    .Level.AllContainers.Where(container => container.Kind.AcceptsBlocks)
                    .Sum(container => container.Slots.Count);
        }

        /// <summary>Asserts that every block is seen where it is. Call it when no animation is playing.</summary>
        public void AssertViewsInPlace()
        {
            var views = session.Get<ViewManager>();
            foreach (var holder in Holders(session.Level))
            foreach (var block in holder.GetFeatures<IBlock>())
            {
                var view = views.FindView<GraphObjectView>(block);
                Assert.True(
                    view?.Object.Parent!.FindInParents<GraphObjectView>()?.ModelID == holder.ID,
                    $"Block {block.ID} is not shown on {holder}"
                );
            }
            Assert.Equal(
                session.Level.GetFeatures<IBlockColorFeature>().Length,
                views.Views.Count(view =>
                    view is IBlockColorFeatureView && view.ModelType.IsAssignableTo(typeof(IBlockColorFeature))
                )
            );
        }
    }

    static IEnumerable<ObjectWithFeaturesModel> Holders(LevelModel level) =>
        level.GetObjects<ObjectWithFeaturesModel>();
}
