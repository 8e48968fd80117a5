using Harbinet.Server.Prizes;

namespace Harbinet.Server.Home;

/// <summary>The popups that the home shows once, and the gifts that some of them bring: one for each player and reason.</summary>
sealed class FreeGifts : Feature
{
    const string File = "infos";

    Info[] infos = [];

    protected internal override void SetUp(Setup setup)
    {
        infos = Server.Catalogue.Read<Info[]>(File);
        foreach (var info in infos)
            setup.Config("infos", info._id, info);
        setup.Check(() =>
        {
            if (Array.Find(infos, info => info.isGift && !Server.Feature<PrizeBook>().Has(info.vg_prize)) is { } gift)
                throw Catalogue.Fault(File, gift._id, $"there is no prize '{gift.vg_prize}'");
        });
    }

    [Call("FreeGift_CanShow")]
    FreeGift_CanShowEventDataOutput CanShow(Caller player, FreeGift_CanShowEventDataInput request) =>
        new() { canShow = Open(request) is not null && !player.Record<TakenGifts>().reasons.Contains(request.giftReason) };

    [Call("FreeGift_Redeem")]
    FreeGift_RedeemEventDataOutput Redeem(Caller player, FreeGift_RedeemEventDataInput request)
    {
        var gift = Open(request) ?? throw new Refusal("giftNotFound");
        if (!player.Record<TakenGifts>().reasons.Add(gift.prize_reason))
            throw new Refusal("giftAlreadyTaken");
        return new() { rewards = player.GrantPrize(gift.vg_prize, because: $"gift:{gift.prize_reason}") };
    }

    Info? Open(FreeGiftInput asked) => Array.Find(infos, info =>
        info is { isActive: true, isGift: true } && info.prize_reason == asked.giftReason && info.vg_prize == asked.giftVgId
        && info.start < Server.Now && Server.Now < info.end);

    sealed class Info
    {
        public string _id = "";
        public bool isActive = true;
        public string assetBundleScenePath = "";
        public DateTime start = DateTime.MinValue;
        public DateTime end = DateTime.MinValue;
        public bool isGift = false;
        public int authorityPriority = 0;
        public int priority = 0;
        public bool requireStore = false;
        public string vg_prize = "";
        public string prize_reason = "";
    }

    sealed class TakenGifts
    {
        public HashSet<string> reasons = [];
    }
}
