using Harbinet.Players;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Server.Tables;

/// <summary>A video or a booster multiplies the coins of the next victory at a table that allows it.</summary>
sealed class DoubleCoins : Feature
{
    const string Booster = "DoubleMatchCoins";
    const string LastDoubled = PlayerKeys.LastPlayedMatchesDoubled;
    const string MatchesPlayed = "stat.total.matchesPlayed";

    /// <summary>The match stands among those that were played.</summary>
    const int AfterCounting = int.MaxValue;

    Serialization_VR_ChooseTable offer = null!;

    protected internal override void SetUp(Setup setup)
    {
        setup.Check(() =>
            offer = Server.Feature<RemoteConfiguration>().Read<Serialization_VideoRewardsConfig>("videoRewards.default").chooseTable);
        setup.On<MatchAdmission>(Apply);
        setup.On<MatchStarted>(Begin, AfterCounting);
        setup.On<MatchAnnulled>(static annulled => GiveBack(annulled.Player, annulled.Match), AfterCounting);
        setup.On<MatchEnded>(static ended =>
        {
            if (ended.Result.result == MatchResult.Draw)
                GiveBack(ended.Player, ended.Match);
        }, AfterCounting);
    }

    [Call("Match_DoubleCoins")]
    Match_DoubleCoinsEventDataOutput Double(Caller player, Match_DoubleCoinsEventDataInput _)
    {
        var (played, doubled) = (player.Data.Number(MatchesPlayed), player.Record<DoubledMatch>());
        if (doubled.isDue && player.Data.Number(LastDoubled) == played)
            return new();
        if (player.Wallet.Balance(Booster) > 0 || played % offer.ShowEveryXMatches != 0 || player.Data.Number(LastDoubled) == played)
            throw new Refusal("doublingNotOffered");
        var video = Amounts.Cost($"video.{Booster}", 1);
        if (!Server.Goods.IsCost(video.id))
            throw new Refusal("noVideos");
        player.Wallet.Pay([video], because: "doubleCoins");
        player.Data.Set(LastDoubled, played);
        doubled.isDue = true;
        return new();
    }

    static bool Allows(TableConfig table) => table.HasTag("DoubleCoins");

    static void Begin(MatchStarted started)
    {
        var doubled = started.Player.Record<DoubledMatch>();
        if (doubled.isDue && Allows(started.Table))
            (doubled.isDue, doubled.match) = (false, started.Match.matchId);
        else if (doubled.match == started.Match.matchId)
            // An altered game takes the doubled match's id again, to be given back a video that has paid already.
            doubled.match = "";
        Tell(started.Player, doubled);
    }

    static void GiveBack(Caller player, MatchEntry match)
    {
        var doubled = player.Record<DoubledMatch>();
        doubled.isDue |= doubled.match == match.matchId;
        Tell(player, doubled);
    }

    /// <summary>The game knows that the next match is doubled by the number of those before it, whichever tables they were at.</summary>
    static void Tell(Caller player, DoubledMatch doubled)
    {
        var played = player.Data.Number(MatchesPlayed);
        if (played > 0 && doubled.isDue != (player.Data.Number(LastDoubled) == played))
            player.Data.Set(LastDoubled, doubled.isDue ? played : played - 1);
    }

    void Apply(MatchAdmission admission)
    {
        var (player, isWatched) = (admission.Player, admission.Player.Record<DoubledMatch>().isDue);
        if (!Allows(admission.Table) || (!isWatched && player.Wallet.Balance(Booster) == 0))
            return;
        admission.CoinsFactor += offer.coinsMultiplier - 1;
        if (isWatched)
            return;
        // Part of the stake, which a draw gives back.
        admission.Costs.Add(Amounts.Cost(Goods.CurrencyPrefix + Booster, 1));
        admission.Tie.Add(Amounts.Reward(Goods.CurrencyPrefix + Booster, 1));
    }

    sealed class DoubledMatch
    {
        public bool isDue;

        /// <summary>The last that was doubled by a video.</summary>
        public string match = "";
    }
}
