using System.Globalization;
using Harbinet.Server.Pass;
using Harbinet.Server.Tables;

namespace Harbinet.Server.Prizes;

/// <summary>Gifts for a player who has run out of coins: a few a day for nothing, then a few more for videos.</summary>
sealed class BankruptHelp : Feature
{
    const string File = "bankrupt";
    const string Video = "video.BankruptHelper";

    BankruptHelperConfig config = null!;

    protected internal override void SetUp(Setup setup)
    {
        config = Server.Catalogue.Read<BankruptHelperConfig>(File);
        setup.Config("bankruptHelper", "default", config);
        setup.Module(Bankrupt.ModuleName, CountsOf);
        setup.Check(() =>
        {
            if (Array.Find([config.nonVideoVg, config.videoVg], prize => !Server.Feature<PrizeBook>().Has(prize)) is { } unknown)
                throw Catalogue.Fault(File, unknown, "there is no such prize");
            if (config.numVideo.Length == 0 || config.numVideo.Any(videos => videos < 1))
                throw Catalogue.Fault(File, nameof(config.numVideo), "a video gift takes at least one video");
        });
    }

    /// <summary>Today's gifts. Videos that were watched before midnight still earn one.</summary>
    static Bankrupt CountsOf(Caller player)
    {
        var (help, today) = (player.Record<HelpToday>(), DateOnly.FromDateTime(player.Now).DayNumber);
        if (help.day != today)
            (help.day, help.counts.numFree, help.counts.numNonFree) = (today, 0, 0);
        return help.counts;
    }

    static string Stamp(Caller player) => player.Now.ToString("O", CultureInfo.InvariantCulture);

    [Call("Bankrupt_RedeemFree")]
    Bankrupt_RedeemFreeEventDataOutput RedeemFree(Caller player, Bankrupt_RedeemFreeEventDataInput _)
    {
        var counts = CountsOf(player);
        if (counts.numFree >= config.MaxFreeGift(player.Grade()))
            throw new Refusal("noGiftLeft");
        if (player.Wallet.Balance(Goods.Coins) >= DearestStake(player))
            throw new Refusal("notBankrupt");
        (counts.numFree, counts.lastRedeem) = (counts.numFree + 1, Stamp(player));
        player.GrantPrize(config.nonVideoVg, because: "bankrupt:free");
        return new() { bankruptHelper = counts };
    }

    [Call("Bankrupt_IncrementVideo")]
    Bankrupt_IncrementVideoEventDataOutput IncrementVideo(Caller player, Bankrupt_IncrementVideoEventDataInput _)
    {
        var counts = VideoGiftCounts(player);
        if (counts.videoViewed >= config.VideoToDisplayCount(player.Grade()))
            throw new Refusal("enoughVideos");
        player.Wallet.Pay([Amounts.Cost(Video, 1)], because: "bankrupt:video");
        (counts.videoViewed, counts.lastVideoViewed) = (counts.videoViewed + 1, Stamp(player));
        return new() { bankruptHelper = counts };
    }

    [Call("Bankrupt_RedeemVideo")]
    Bankrupt_RedeemVideoEventDataOutput RedeemVideo(Caller player, Bankrupt_RedeemVideoEventDataInput _)
    {
        var counts = VideoGiftCounts(player);
        if (counts.videoViewed < config.VideoToDisplayCount(player.Grade()))
            throw new Refusal("videosMissing");
        (counts.numNonFree, counts.videoViewed, counts.lastRedeem) = (counts.numNonFree + 1, 0, Stamp(player));
        player.GrantPrize(config.videoVg, because: "bankrupt:video");
        return new() { bankruptHelper = counts };
    }

    Bankrupt VideoGiftCounts(Caller player) =>
        CountsOf(player).numNonFree < config.MaxVideoGift(player.Grade()) ? CountsOf(player) : throw new Refusal("noGiftLeft");

    long DearestStake(Caller player) => Server.Feature<TableCatalogue>().Tables
        .Where(table => table.chooseTableOrder >= 0 && !table.IsMonthly() && TableCatalogue.IsUnlockedFor(player, table))
        .SelectMany(table => table.Costs).Where(cost => cost.id == Goods.Coins)
        .Select(cost => cost.amount).DefaultIfEmpty().Max();

    sealed class HelpToday
    {
        public int day;
        public Bankrupt counts = new();
    }
}
