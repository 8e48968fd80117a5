using Harbinet.Billing;
using Harbinet.Server;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Tools;
using Zivazo;
using Zivazo.StoreV2;

namespace Harbinet.Tests.Store;

/// <summary>What a player does in the store.</summary>
static class Shopping
{
    public static ISorvelPurchasing Purchasing => Services.Get<ISorvelPurchasing>();

    /// <summary>A Monday, on which the home has an offer with a choice of three.</summary>
    public static readonly DateTime Monday = new(2027, 3, 8, 9, 0, 0, DateTimeKind.Utc);

    /// <summary>Has 1,000 coins.</summary>
    public static GameRig Shopper(long tokens = 0, Action<Caller>? prepare = null, bool takesMoney = true) => new(new()
    {
        Now = Monday,
        Server = server => server.Settings.allowTestPurchases = takesMoney,
        Coins = 1000,
        Player = player =>
        {
            player.Wallet.Add("tokens", tokens, "test");
            prepare?.Invoke(player);
        },
    });

    public static void OpenStore(this GameRig rig, SectionType section = SectionType.OFFER)
    {
        rig.Open("StoreV3Panel", new StoreTargetSection(section));
        rig.Run(2);
    }

    public static void OpenOffer(this GameRig rig, string id, Action? refused = null, Action? bought = null)
    {
        rig.Open("HomeOfferPopup", new HomeOfferSceneContext(Purchasing.GetContainerCached(id), refused, bought));
        rig.Run(0.5);
    }

    public static void WaitForSheet(this GameRig rig)
    {
        rig.RunUntil(() => rig.Shows(PurchaseSheet.Name), within: 5);
        rig.Run(0.5);
    }

    public static void PayFor(this GameRig rig, string purchasableId)
    {
        rig.Click("buy " + purchasableId);
        rig.WaitForSheet();
        rig.Click("confirm");
        rig.Run(1.5);
    }

    public sealed class Toasts : IDisposable
    {
        public Toasts() => ToastManager.OnShow += Note;

        public void Dispose() => ToastManager.OnShow -= Note;

        public List<string> Shown { get; } = [];

        void Note(string text, ToastType type, float seconds, Engine.Transform? anchor) => Shown.Add(text);
    }
}
