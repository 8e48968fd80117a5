using System.Runtime.CompilerServices;
using Harbinet.Collections;

namespace Harbinet.Server.Collections;

/// <summary>
/// Tells a game of each sticker once. Where the game reads the answer's common parts the sticker travels there, and flies to the albums;
/// after anything else the whole state follows as a push.
/// </summary>
sealed class StickerNews : Feature
{
    const string Part = "collectibles";

    /// <summary>These begin or renew a game's data, the albums among them.</summary>
    const string Modules = "PlayerData_GetModulesData";

    /// <summary>A player is an object of one turn, so this forgets by itself, also when the turn is undone.</summary>
    readonly ConditionalWeakTable<Caller, News> untold = [];

    HashSet<string>? withCommonParts;

    HashSet<string> WithCommonParts => withCommonParts ??= [.. Server.Calls.All
        .Where(static call => call.Name != Modules && (call.Request is null || call.Request.IsAssignableTo(typeof(BaseDataInput))))
        .Select(static call => call.Name)];

    public void Add(Caller player, ReceivedCollectible sticker) => Of(player).stickers.Add(sticker);

    /// <summary>The albums have changed otherwise.</summary>
    public void TellAll(Caller player) => Of(player).isWhole = true;

    protected internal override void SetUp(Setup setup) => setup.On<CallAnswered>(answered =>
    {
        if (!untold.TryGetValue(answered.Player, out var news) || news.isWhole
            || news.stickers.Count == 0 || !WithCommonParts.Contains(answered.Name))
            return;
        answered.Parts[Part] = new ReceivedCollectiblesContainer([.. news.stickers]);
        news.stickers.Clear();
    });

    News Of(Caller player)
    {
        if (untold.TryGetValue(player, out var known))
            return known;
        var news = new News();
        untold.Add(player, news);
        Server.AtTurnsEnd(() =>
        {
            if (news.isWhole || news.stickers.Count > 0)
                player.Push(CollectibleCollectionsContainer.NotificationCode, Server.Feature<Albums>().StateOf(player));
        });
        return news;
    }

    sealed class News
    {
        public readonly List<ReceivedCollectible> stickers = [];
        public bool isWhole;
    }
}
