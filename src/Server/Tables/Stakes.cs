using Harbinet.Protocol.Matches;
using Harbinet.Server.Accounts;
using Harbinet.Server.Matches;
using Harbinet.Server.Safe;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Server.Tables;

/// <summary>Takes the entry of a match and pays its prize, each once. All that is paid was fixed at the start.</summary>
sealed class Stakes : Feature
{
    const int LongestMatchId = 64;
    const string SimulatedMatch = "test";

    TableCatalogue Tables => Server.Feature<TableCatalogue>();

    LiveMatches Live => Server.Feature<LiveMatches>();

    TrustedWinnings Trust => Server.Feature<TrustedWinnings>();

    /// <summary>For those who look for a live match: the entry itself is paid when the match has been found.</summary>
    /// <exception cref="CallFailed">The player may not sit down at this table, or can't pay for it.</exception>
    public void RequireSeat(Caller player, TableConfig table)
    {
        // A duel's table is for the invited alone, each at a stake of their own.
        if (table.IsForDuels())
            return;
        var admission = Offer(player, table, new() { matchConfigKey = table.shortCode });
        // The video that opens a table may still be running.
        if ((admission.RefusedFor
            ?? (player.Wallet.CanPay(admission.Costs.Where(static cost => !cost.IsVideo())) ? null : "insufficientFunds")) is { } reason)
            throw new CallFailed($"No seat at {table.shortCode}: {reason}.", CallFailure.Forbidden);
    }

    protected internal override void SetUp(Setup setup) => setup.On<MatchClosed>(closed => SettleUnclaimed(closed.Match));

    [Call("Match_Start")]
    StartMatchEventDataOutput Start(Caller player, StartMatchEventDataInput request)
    {
        if (request.matchId is not { Length: > 0 and <= LongestMatchId })
            throw new Refusal("badMatchId");
        var entries = player.Record<MatchEntries>();
        // The developers' simulation plays one match again and again.
        if (player.IsDeveloper && request.matchId == SimulatedMatch)
            entries.entries.RemoveAll(static entry => entry is { matchId: SimulatedMatch, paid: not null });
        if (entries.Find(request.matchId) is null && Tables.Find(request.matchConfigKey) is { } table && !IsAsShown(table, request))
            return new() { hasTableChanged = true };
        var entry = entries.Find(request.matchId) ?? Admit(player, request);
        return entry is null
            ? new()
            : new()
            {
                confirm = true,
                outcomeRewards = entry.promised,
                transaction = entry.transaction,
                safe = Server.Feature<Safes>().Show(player)
            };
    }

    [Call("Match_End")]
    EndMatchEventDataOutput End(Caller player, EndMatchEventDataInput<CloudOpsMatchResult> request)
    {
        if (request.hasNotBegun)
        {
            GiveBack(player, request.matchId);
            return new();
        }

        var isUntold = request.matchId is { Length: > 0 } id && id == player.Data.Text(RejoinNotice.MissedEnd);
        if (isUntold)
            player.Data.Set(RejoinNotice.MissedEnd, "");
        // An earlier version could forget a match before its end was told. Nobody is to ask for that for ever.
        if (player.Record<MatchEntries>().Find(request.matchId) is not { } entry)
            return isUntold ? new() : throw new Refusal("matchNotStarted");
        if (entry.paid is null && ResultOf(player, entry, request.matchResult ?? new()) is { } result)
            Settle(player, entry, result);
        return new()
        {
            outcomeRewards = entry.paid ?? MatchEntry.Only(MatchResult.Unfinished, []),
            error = entry.isBeyondTrust ? new() { id = "wonEnoughToday", toastLocalizationErrorKey = "match_won_enough" } : null,
        };
    }

    /// <summary>A live match goes on, and the player is still offered the seat.</summary>
    void GiveBack(Caller player, string matchId)
    {
        var entries = player.Record<MatchEntries>();
        var entry = entries.Find(matchId);
        // Its start may still come, over a line that had stalled, and must take nothing any more.
        if (entry is null && matchId is { Length: > 0 and <= LongestMatchId } && Live.Find(matchId) is null)
            entries.Add(new() { matchId = matchId, paid = new() }, untold: player.Data.Text(RejoinNotice.MissedEnd));
        if (entry is not { paid: null, isLive: false })
            return;
        if (!entry.isBeyondTrust)
            Annul(player, entry);
        Settle(player, entry, new() { result = MatchResult.Draw });
    }

    /// <summary>
    /// A game that goes to other points would end the match too early, or too late. Earlier ones only say which costs they have shown.
    /// </summary>
    static bool IsAsShown(TableConfig table, StartMatchEventDataInput request) =>
        table.Costs.AreAsShown(request.shownCosts) && table.CoinJackpot >= request.shownPrize
        && (request.targetScore == 0 || request.targetScore == table.TargetFor(table.Mode));

    MatchEntry? Admit(Caller player, StartMatchEventDataInput request)
    {
        if (Tables.Find(request.matchConfigKey) is not { } table)
            return null;
        var live = Live.Find(request.matchId);
        var admission = Offer(player, table, request);
        if (live is not null && !MayEnter(player, live, table))
            admission.Refuse("notSeated");
        // The device's line has held the call up, and nobody is there any more.
        if (Server.Feature<OneDevice>().HasLeft(player, request.device))
            admission.Refuse("deviceLeft");
        Server.Raise(admission);
        if (!admission.Costs.TrueForAll(cost => Server.Goods.IsCost(cost.id)) || !player.Wallet.CanPay(admission.Costs))
            admission.Refuse("insufficientFunds");
        if (admission.RefusedFor is not null)
            return null;

        Server.Feature<OneDevice>().NoteMatch(player);
        var (entries, device) = (player.Record<MatchEntries>(), Server.Feature<OneDevice>().HolderOf(player));
        foreach (var left in entries.LeftFor(device).ToArray())
            Settle(player, left, new());
        var entry = EntryOf(admission, device, isLive: live is not null);
        player.Wallet.Pay(admission.Costs, entry.Because);
        entries.Add(entry, untold: player.Data.Text(RejoinNotice.MissedEnd));
        if (entry.isLive)
            Live.NotePayment(player, entry.matchId);
        if (Trust.Begins(player, table))
            Server.Raise(new MatchStarted(player, table, entry));
        else
            LeaveOnlyStake(entry);
        return entry;
    }

    /// <summary>Each partner in a duel has chosen a stake.</summary>
    bool MayEnter(Caller player, ILiveMatch live, TableConfig table) =>
        live.Seats(player.Id) && (live.TableCode == table.shortCode || table.IsDuelLike(Tables.Find(live.TableCode)))
        && live.TakesEntries && Live.IsRunning(live.Alias);

    MatchAdmission Offer(Caller player, TableConfig table, StartMatchEventDataInput request)
    {
        var isOnOffer = request.tableMultiplier == 1 || (table.multipliers ?? []).Any(stake => stake.value == request.tableMultiplier);
        var factor = isOnOffer ? (long)request.tableMultiplier : 1;
        var admission = new MatchAdmission(player, table, request,
            [.. table.Costs.Select(cost => Amounts.Cost(cost.id, cost.IsVideo() ? cost.amount : cost.amount * factor))]);
        if (!isOnOffer)
            admission.Refuse("unknownMultiplier");
        if (!TableCatalogue.IsUnlockedFor(player, table))
            admission.Refuse("tableLocked");
        var stake = Array.Find(table.multipliers ?? [], stake => stake.value == request.tableMultiplier);
        admission.Win.AddRange(table.Jackpot.Select(reward => Amounts.Reward(
            reward.id,
            reward.id == Competition.Championship.Point
                ? (long)(reward.amount * (stake?.championshipPointsMultiplier ?? 1))
                : Draw(reward) * factor)));
        admission.Tie.AddRange(StakeIn(admission.Costs));
        admission.Lose.AddRange(Amounts.Reward(Goods.Coins, table.cashBack.coins * factor),
            Amounts.Reward(Goods.Tokens, table.cashBack.tokens * factor));
        return admission;
    }

    /// <summary>The stake as it comes back.</summary>
    static IEnumerable<RewardAmount> StakeIn(IEnumerable<PaymentAmount> costs) =>
        costs.Where(static cost => cost.IsCurrency()).Select(static cost => Amounts.Reward(cost.id, cost.amount));

    long Draw(TableRewardAmount reward) =>
        reward.@params?.extractionParams is null ? reward.amount : Server.Chance.Next(reward.Range.Min, reward.Range.Max + 1);

    MatchEntry EntryOf(MatchAdmission admission, string device, bool isLive)
    {
        var (request, win) = (admission.Request, Amounts.Merged(admission.Win));
        if (Array.Find(win, reward => reward.id == Goods.Coins) is { } coins)
            coins.amount += (long)((admission.CoinsFactor - 1) * coins.amount);
        return new()
        {
            matchId = request.matchId,
            table = admission.Table.shortCode,
            tournamentId = request.tournamentId,
            eventId = request.eventId,
            multiplier = request.tableMultiplier,
            started = Server.Now,
            isLive = isLive,
            targetScore = admission.Table.TargetFor(admission.Table.Mode),
            device = device,
            transaction = new() { success = true, costs = [.. admission.Costs] },
            promised = new()
            {
                win = win, tie = Amounts.Merged(admission.Tie), lose = Amounts.Merged(admission.Lose),
                tablePoints = Server.Feature<UnlockPoints>().Promise(admission.Player, admission.Table),
            },
        };
    }

    /// <summary>Nothing while a live match still runs, whatever the game claims.</summary>
    CloudOpsMatchResult? ResultOf(Caller player, MatchEntry entry, CloudOpsMatchResult claim)
    {
        // The clock may have been put back meanwhile.
        var (table, played) = (TableOf(entry), (Server.Now - entry.started).Duration());
        var target = entry.targetScore > 0 ? entry.targetScore : table.TargetFor(table.Mode);
        if (entry.isLive)
            return Live.Find(entry.matchId)?.ResultOf(player.Id) switch
            {
                MatchResult.Unfinished => null,
                var outcome => ClaimedResult.With(outcome ?? MatchResult.Unfinished, claim, table, target, played),
            };
        // The lesson pays once, however quick its pupil. Developers end matches at will. What was possible at a
        // table that is gone, nobody knows.
        var isBelievable = Tables.Find(entry.table) is null || table.IsTutorial || player.IsDeveloper
            || ClaimedResult.IsPossible(claim, table, target, played);
        return isBelievable && Enum.IsDefined(claim.result) ? ClaimedResult.With(claim.result, claim, table, target, played) : new();
    }

    void SettleUnclaimed(ILiveMatch match)
    {
        foreach (var player in match.Humans.Select(Server.FindPlayer).OfType<Caller>())
            if (player.Record<MatchEntries>().Find(match.Alias) is { paid: null } entry)
                Settle(player, entry, new() { result = match.ResultOf(player.Id) });
    }

    /// <summary>What is lost at a live table belongs to those who have won it.</summary>
    static void LeaveOnlyStake(MatchEntry entry)
    {
        RewardAmount[] stake = [.. StakeIn(entry.transaction.costs)];
        (entry.isBeyondTrust, entry.promised) = (true, new() { win = stake, tie = stake, lose = entry.isLive ? [] : stake });
    }

    /// <summary>The stake is all that can come of it, and what its start has changed is undone.</summary>
    void Annul(Caller player, MatchEntry entry)
    {
        LeaveOnlyStake(entry);
        Server.Raise(new MatchAnnulled(player, TableOf(entry), entry));
    }

    /// <summary>One that has left the catalogue meanwhile still keeps its promise.</summary>
    TableConfig TableOf(MatchEntry entry) => Tables.Find(entry.table) ?? new() { shortCode = entry.table };

    void Settle(Caller player, MatchEntry entry, CloudOpsMatchResult result)
    {
        var table = TableOf(entry);
        if (!entry.isBeyondTrust && !Trust.Allows(player, table, entry, result.result))
            Annul(player, entry);
        // Something may have left the catalogue since the match began. The rest of the promise holds.
        var promised = entry.PromisedFor(result.result).Where(reward => Server.Goods.IsReward(reward.id));
        if (entry.isBeyondTrust)
        {
            entry.paid = MatchEntry.Only(result.result, player.Wallet.Grant(promised, entry.Because));
            return;
        }

        var payout = new MatchPayout(player, table, entry, result, [.. promised]);
        Server.Raise(payout);
        var prize = Amounts.Merged(player.Wallet.Grant(payout.Prize, entry.Because));
        entry.paid = MatchEntry.Only(result.result, prize);
        Server.Raise(new MatchEnded(player, table, entry, result, prize));
    }
}
