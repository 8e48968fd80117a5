using Harbinet.Emoji;
using Harbinet.Server.Store;

namespace Harbinet.Server.Players;

/// <summary>Which emoji a player owns, and in which order. More are given as the reward "emoji.NUMBER".</summary>
sealed class EmojiCollections : Feature
{
    const string RewardPrefix = "emoji.";

    /// <summary>Smaller numbers send nothing at the table.</summary>
    const int LowestNumber = 200;

    Serialization_EmojiConfig[] catalogue = [];

    public bool Owns(Caller player, int number) => catalogue.FindById(number) is { } emoji && OrderOf(player).Contains(emoji.Id);

    protected internal override void SetUp(Setup setup)
    {
        (catalogue, var prices) = Server.Catalogue.Read<EmojiFile>("emoji");
        foreach (var emoji in catalogue)
        {
            if (emoji._id < LowestNumber || !ReferenceEquals(catalogue.FindById(emoji._id), emoji))
                throw Catalogue.Fault("emoji", emoji.Id, $"each emoji needs a number of its own, from {LowestNumber} on");
            setup.Config("emoji", emoji.Id, emoji);
            if (emoji.isPurchasable)
                Sell(setup.Feature<Shop>(), emoji,
                    prices.GetValueOrDefault(emoji.pack) ?? throw Catalogue.Fault("emoji", emoji.Id, "its pack has no price"));
        }

        setup.Reward(RewardPrefix, Grant, id => catalogue.Any(emoji => RewardPrefix + emoji._id == id));
    }

    void Sell(Shop shop, Serialization_EmojiConfig emoji, PaymentAmount price) => shop.Add(new PurchasableEntry
    {
        id = emoji.purchasable, tags = ["OpenApp"], costs = [price], rewards = [Amounts.Reward(RewardPrefix + emoji._id, 1)], limit = 1,
        IsUnlocked = player => !OrderOf(player).Contains(emoji.Id),
    });

    IEnumerable<RewardAmount> Grant(Caller player, RewardAmount reward, string because)
    {
        var (order, id) = (OrderOf(player), catalogue.First(emoji => RewardPrefix + emoji._id == reward.id).Id);
        if (order.Contains(id))
            return [];
        Keep(player, [.. order, id]);
        return [Amounts.Reward(reward.id, 1)];
    }

    [Call(GetEmojiRequest.Call)]
    GetEmojiResponse Get(Caller player) => new() { collection = CollectionOf(player) };

    /// <summary>Each change trades places with whatever stands there, so places stay unique, and a repeat changes nothing.</summary>
    [Call("Emoji_UpdatePlayerEmoji")]
    UpdateEmojiCollectionResponse Update(Caller player, UpdateEmojiCollectionRequest request)
    {
        var order = OrderOf(player);
        foreach (var change in request.emojiCollection.Take(catalogue.Length))
        {
            if (change is null || change.position < 0 || change.position >= order.Count
                || order.IndexOf(change.ID) is not (>= 0 and var from))
                continue;
            (order[from], order[change.position]) = (order[change.position], order[from]);
            Keep(player, order);
        }

        return new() { collection = CollectionOf(player) };
    }

    public bool Owns(Caller player, string id) => OrderOf(player).Contains(id);

    EmojiCollection CollectionOf(Caller player) =>
        new([.. OrderOf(player).Select(static (id, position) => new EmojiData(id, position))]) { _id = player.Id };

    /// <summary>
    /// Emoji that have become free since follow the player's own. One that has left the catalogue takes no place among them.
    /// </summary>
    List<string> OrderOf(Caller player) =>
    [
        .. player.Record<OwnedEmoji>().order.Intersect(catalogue.Select(static emoji => emoji.Id))
            .Union(catalogue.Where(static emoji => emoji.free).Select(static emoji => emoji.Id)),
    ];

    /// <summary>What has left the catalogue stays the player's, for the day when it is back.</summary>
    static void Keep(Caller player, List<string> order) =>
        player.Record<OwnedEmoji>().order = [.. order.Union(player.Record<OwnedEmoji>().order)];

    sealed record EmojiFile(Serialization_EmojiConfig[] emoji, Dictionary<string, PaymentAmount> priceByPack);

    sealed class OwnedEmoji
    {
        public List<string> order = [];
    }
}
