using Harbinet.Events;
using Harbinet.MiniGames;
using Harbinet.Server.Home;
using Harbinet.Server.Store;
using Harbinet.Server.Tables;

namespace Harbinet.Server.MiniGames;

/// <summary>
/// Tickets to scratch. The prize of the next one of each kind is drawn ahead, since games show it while it is scratched, and nothing but
/// taking it draws another.
/// </summary>
sealed class ScratchTickets : Feature
{
    public const string Low = "ScratchTicketLow";

    const string Piece = Goods.CurrencyPrefix + "partial." + Low;
    const string PieceForVideo = "ticketPiece";

    static readonly string[] Kinds = [Low, "ScratchTicketMedium", "ScratchTicketHigh"];

    TicketsFakePrizeConfig tables = null!;
    Dictionary<string, TicketsAverageValues> averages = null!;
    long enoughLowTickets;

    protected internal override void SetUp(Setup setup)
    {
        setup.PlayerData("tickets", "prizes", player => WaitingFor(player).prizes);
        setup.Check(() =>
        {
            var configuration = Server.Feature<RemoteConfiguration>();
            tables = configuration.Read<TicketsFakePrizeConfig>("ticketsPrizeConfig.default");
            averages = Kinds.ToDictionary(static kind => kind, kind => configuration.Read<TicketsAverageValues>($"ticketsAverage.{kind}"));
            enoughLowTickets = configuration.Read<TicketLimits>("ticketsGeneric.default").blockPartialTicketLowAtTicketLowAmount;
            var free = Server.Feature<Shop>().Find(PieceForVideo)
                ?? throw Catalogue.Fault(StoreCatalogue.File, PieceForVideo, "it is missing");
            free.IsAllowed = LacksTickets;
            free.IsUnlocked = static player => !player.Record<WaitingPrizes>().hadVideo;
        });
        setup.On<MatchAdmission>(AddPiece);
        setup.On<Purchased>(sale =>
        {
            if (sale.Purchasable.id == PieceForVideo)
                WaitingFor(sale.Player).hadVideo = true;
        });
    }

    [Call("ScratchTicket_Consume")]
    ScratchTicketEventDataOutput Scratch(Caller player, ScratchTicketEventDataInput request)
    {
        var kind = request.VgoodShortCode;
        if (!Kinds.Contains(kind))
            throw new Refusal("unknownTicket", $"\"{kind}\" is no scratch ticket.");
        var because = "scratched:" + kind;
        player.Wallet.Take(kind, 1, because);
        var waiting = WaitingFor(player);
        player.Wallet.Grant(waiting.prizes[kind].Rewards, because);
        waiting.prizes[kind] = Draw(player, kind);
        if (kind == Low && waiting.hadVideo)
        {
            waiting.hadVideo = false;
            Server.Feature<Shop>().Refresh(player);
        }

        Server.Feature<FirstSteps>().Count(player, MiniGamePlays.Step);
        return new();
    }

    WaitingPrizes WaitingFor(Caller player)
    {
        var waiting = player.Record<WaitingPrizes>();
        foreach (var kind in Kinds)
            if (!waiting.prizes.ContainsKey(kind))
                waiting.prizes[kind] = Draw(player, kind);
        return waiting;
    }

    TicketPrize Draw(Caller player, string kind)
    {
        var (table, average, grade) = (tables[kind], averages[kind], player.Grade());
        var held = Server.Chance.Pick(table.master, static row => row.weight).value;
        return new(
            held.HasCoins
                ? Server.Chance.Pick(table.coinsPrizeDistribution, static row => row.weight)
                    .Of(TicketsAverageValues.At(average.Coins, grade))
                : 0,
            held.HasTokens
                ? Server.Chance.Pick(table.tokensPrizeDistribution, static row => row.weight)
                    .Of(TicketsAverageValues.At(average.Tokens, grade))
                : 0);
    }

    bool LacksTickets(Caller player) => player.Wallet.Balance(Low) < enoughLowTickets;

    /// <summary>A match that is played to its end brings a piece of a ticket, however it ends.</summary>
    void AddPiece(MatchAdmission match)
    {
        if (!match.Costs.Exists(static cost => cost.id == Goods.Coins && cost.amount > 0)
            || !LacksTickets(match.Player) || !Server.Feature<FeatureSwitches>().IsOn(match.Player, MiniGamePlays.Switch))
            return;
        foreach (var outcome in (List<RewardAmount>[])[match.Win, match.Tie, match.Lose])
            outcome.Add(Amounts.Reward(Piece, (long)match.Request.tableMultiplier));
    }

    sealed record TicketLimits(long blockPartialTicketLowAtTicketLowAmount);

    sealed record TicketPrize(long Coins, long Tokens)
    {
        public IEnumerable<RewardAmount> Rewards =>
            new[] { Amounts.Reward(Goods.Coins, Coins), Amounts.Reward(Goods.Tokens, Tokens) }.Where(static reward => reward.amount > 0);
    }

    sealed class WaitingPrizes
    {
        public Dictionary<string, TicketPrize> prizes = [];

        /// <summary>The free video gives a piece once for each low ticket that is scratched.</summary>
        public bool hadVideo;
    }
}
