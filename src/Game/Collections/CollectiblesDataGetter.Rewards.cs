using Harbinet.Economy;
using Harbinet.NewHome.RedeemChestPanel;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Store.Backend;
using Harbinet.Store.StoreV3;

namespace Harbinet.Collections;

// The stickers among the rewards of a purchase.
public sealed partial class CollectiblesDataGetter : IRewardDisplayer
{
    /// <summary>Of one sticker; more than can fly. The number is a server's.</summary>
    const int MostShown = 100;

    public HandledItemType RewardType => HandledItemType.Collectibles;

    /// <summary>What is left of each sticker when the costs are taken off.</summary>
    public IReadOnlyList<(string Collection, string Sticker, long Amount)> GetCollectibles(TransactionResult transaction)
    {
        var all = Collections;
        return
        [
            .. (transaction.rewards ?? []).Select(static reward => (reward.id, reward.amount))
                .Concat((transaction.costs ?? []).Select(static cost => (cost.id, amount: -cost.amount)))
                .GroupBy(static change => change.id, static change => change.amount)
                .Select(static same => (Parts: same.Key.Split('.'), Amount: same.Sum()))
                .Where(change => change.Amount != 0 && change.Parts is [CollectiblesId, _, var album, var sticker, ..]
                    && all.GetValueOrDefault(album)?.Collectibles.GetValueOrDefault(sticker)?.Sprite is not null)
                .Select(static change => (change.Parts[2], change.Parts[3], change.Amount)),
        ];
    }

    public IReadOnlyList<ReceivedCollectible> GetCollectiblesList(TransactionResult transaction) =>
        [.. GetCollectibles(transaction).SelectMany(static gain =>
            Enumerable.Repeat(new ReceivedCollectible(gain.Collection, gain.Sticker), (int)Math.Clamp(gain.Amount, 0, MostShown)))];

    /// <summary>Opens a sachet with the stickers, or lets them fly.</summary>
    public bool DisplayGainedItems(RewardAmount[] rewards, bool canNavigate)
    {
        var received = GetCollectiblesList(new() { rewards = rewards });
        if (received.Count == 0)
            return false;
        if (!canNavigate)
        {
            ServiceLocator.CgaController.AddCollectibles([.. received]);
            return false;
        }

        var sachet = new ChestDataConfig
        {
            containerType = ContainerType.Miscellaneous, materialName = "stickersMaterial", chestName = "Sachet",
        };
        ServiceLocator.NavigationSystem.EnqueueNavigation(ChestV2Context.SceneName,
            new ChestV2Context(sachet, new PrizeContainer(rewards)) { AfterRedeemPanelDestSceneName = StorePanelControllerV3.SceneName });
        return true;
    }
}
