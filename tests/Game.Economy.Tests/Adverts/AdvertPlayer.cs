using Engine.Graphics;
using Game.Adverts;
using Game.Economy.Adverts;

namespace Game.Economy.Tests.Adverts;

static class AdvertPlayer
{
    public const int UnlockLevel = 13;

    extension(Player player)
    {
        public AdvertJournalKeeper Journal => player.Host.Get<AdvertJournalKeeper>();
        public bool SeesCard => player.Host.FindAll<TipCard>().Count > 0;

        public IAdvertPlacement? Placement(string id) => player.Host.Get<IAdvertManager>().FindPlacement(id);

        public AdvertStatus StatusOf(string id)
        {
            player.Placement(id)!.IsReady(out var status);
            return status;
        }

        /// <summary>Waits for the card's countdown and presses its button.</summary>
        public void WatchCard(string button = "ads.card.collect")
        {
            player.Host.Click(button);
            player.Host.Until(() => !player.Host.Get<IAdvertProvider>().IsBusy);
        }

        public void CloseCardEarly()
        {
            player.Host.Until(() => player.SeesCard);
            player.Host.Step(30);
            player.Host.Click(player.Host.Find<TipCard>().Object.Find<CloseCross>()!);
            player.Host.Until(() => !player.Host.Get<IAdvertProvider>().IsBusy);
        }
    }
}
