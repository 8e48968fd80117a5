using Harbinet.MiniGames;
using Harbinet.Server.Store;
using Harbinet.Server.Tables;
using Harbinet.Sorvel;

namespace Harbinet.Server.MiniGames;

/// <summary>
/// Deruv Ezodu: for a day the numbered tables pay more coins, and in the day after a player can buy some hours more. Hours that are won
/// at any other time make a fever of the player's own.
/// </summary>
sealed class CoinsFever : Feature
{
    const string Entry = "fever";
    const string Extension = "feverExtension";
    const string Hours = "coinsFever.";
    const string Tag = "CoinsFever";
    const int TablesInSegment = 3;

    CoinsFeverConfig config = null!;

    Calendar Calendar => Server.Feature<Calendar>();

    protected internal override void SetUp(Setup setup)
    {
        setup.Reward(Hours, Prolong, static id => TimeOf(id) > TimeSpan.Zero);
        setup.Check(() =>
        {
            config = Server.Feature<RemoteConfiguration>().Read<CoinsFeverConfig>("coinsFever.default");
            var sale = Server.Feature<Shop>().Find(Extension) ?? throw Catalogue.Fault(StoreCatalogue.File, Extension, "it is missing");
            (sale.IsAllowed, sale.TokensFactor) = (CanExtend, WorthOf);
        });
        setup.On<MatchAdmission>(match =>
        {
            if (match.Table.HasTag(Tag) && RunningFor(match.Player) is not null)
                match.Win.Add(Amounts.Reward(Goods.Coins, config.IncreaseOf(match.Table) * (long)match.Request.tableMultiplier));
        });
        setup.On<UnlockPointsRisen>(risen =>
        {
            if (Calendar.Opens(risen, Entry))
                Tell(risen.Player);
        });
    }

    [Call("CoinsFever_GetData")]
    CoinsFeverDataOutput GetData(Caller player, CoinsFeverDataInput _)
    {
        var data = new CoinsFeverDataOutput
        {
            state = nameof(CoinsFeverState.Inactive),
            extensionCounter = ExtensionsOf(player).count,
            coinsSpentSegment = SegmentOf(player),
        };
        if (RunningFor(player) is { } fever)
        {
            data.state = fever.state.ToString();
            data.eventId = fever.eventId;
            data.window = new Window(fever.start, fever.end).ToPhase(fever.eventId);
            data.extensionEndDate = fever.state == CoinsFeverState.Extended ? data.window.end! : "";
            data.endDate = fever.state == CoinsFeverState.Custom ? data.window.end! : "";
        }
        else if (Calendar.IsOpenFor(player, Entry))
        {
            var edition = Calendar.At(Entry);
            var (state, window) = edition.Collect.Holds(Server.Now)
                ? (CoinsFeverState.Extendable, edition.Collect)
                : (CoinsFeverState.Waiting, new Window(Calendar.Of(Entry, edition.Number - 1).Gone, edition.Start));
            (data.state, data.eventId, data.window) = (state.ToString(), edition.Id, window.ToPhase(edition.Id));
        }

        return data;
    }

    static TimeSpan TimeOf(string id) => id.Split('.') is [_, _, var time] ? Duration.Parse(time) : TimeSpan.Zero;

    /// <summary>By the dearest table that is open, unless a developer has chosen another.</summary>
    int SegmentOf(Caller player) => Targeting.SegmentsOf(player, "coins_fever")?.TryGetValue("coinsSpentSegment", out var chosen) == true
        ? (int)chosen
        : Server.Feature<TableCatalogue>().Tables
            .Where(static table => table.IsNumbered).DistinctBy(static table => table.chooseTableOrder)
            .Skip(1).Count(table => TableCatalogue.IsUnlockedFor(player, table)) / TablesInSegment;

    /// <summary>By how much more a victory at the dearest open table gains by the fever than one at the first.</summary>
    double WorthOf(Caller player)
    {
        var tables = Server.Feature<TableCatalogue>().Tables.Where(table => table.HasTag(Tag) && config.IncreaseOf(table) > 0);
        // A catalogue may leave the fever without any table.
        return (double?)tables.Where(table => TableCatalogue.IsUnlockedFor(player, table)).Max(Gain) / tables.Min(Gain) ?? 1;

        long? Gain(TableConfig table) => config.IncreaseOf(table);
    }

    bool CanExtend(Caller player) => RunningFor(player) is null && Calendar.IsOpenFor(player, Entry)
        && Calendar.At(Entry).Collect.Holds(Server.Now) && ExtensionsOf(player).count < config.maxExtensions;

    FeverExtensions ExtensionsOf(Caller player) => Calendar.Record<FeverExtensions>(player, Entry);

    /// <summary>None while the tables pay as usual.</summary>
    Fever? RunningFor(Caller player)
    {
        var (own, edition) = (player.Record<LatestFever>(), Calendar.At(Entry));
        if (edition.Play.Holds(Server.Now) && own.fever?.eventId != edition.Id && Calendar.IsOpenFor(player, Entry))
        {
            // What a fever of the player's own still had to run follows the event.
            var rest = own.fever is { } former && former.end > edition.Start ? former.end - edition.Start : TimeSpan.Zero;
            own.fever = new() { state = CoinsFeverState.Playable, eventId = edition.Id, start = edition.Start, end = edition.End + rest };
        }

        return own.fever is { } fever && Server.Now < fever.end ? fever : null;
    }

    RewardAmount[] Prolong(Caller player, RewardAmount reward, string because)
    {
        var time = TimeOf(reward.id) * reward.amount;
        if (RunningFor(player) is { } fever)
            fever.end += time;
        else if (CanExtend(player))
        {
            ExtensionsOf(player).count++;
            Begin(CoinsFeverState.Extended, Calendar.At(Entry).Id);
        }
        else
            Begin(CoinsFeverState.Custom, Server.NewId());
        Tell(player);
        return [reward];

        void Begin(CoinsFeverState state, string eventId) =>
            player.Record<LatestFever>().fever = new() { state = state, eventId = eventId, start = Server.Now, end = Server.Now + time };
    }

    void Tell(Caller player) => player.Push(NotificationCodeId.CoinsFever, GetData(player, new()), afterAnswer: true);

    sealed class FeverExtensions : EditionRecord
    {
        public int count;
    }

    /// <summary>An event in which the player has been, or hours that were won.</summary>
    sealed class LatestFever
    {
        public Fever? fever;
    }

    sealed class Fever
    {
        public CoinsFeverState state;
        public string eventId = "";
        public DateTime start, end;
    }
}
