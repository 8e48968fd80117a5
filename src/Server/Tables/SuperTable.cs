using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Server.Tables;

/// <summary>
/// A ladder of victories for each game mode. It begins anew on Mondays, and when all its prizes are collected. A step pays by
/// the stakes at which its victories were won, so being rich for the moment of collecting gains nothing.
/// </summary>
sealed class SuperTable : Feature
{
    TablesFile.SuperTableEntry Rules => Server.Feature<TableCatalogue>().File.superTable;

    protected internal override void SetUp(Setup setup)
    {
        foreach (var (mode, segments) in Rules.segments)
            setup.Config("superTable", mode, new SuperTableConfig { segmentation = segments });
        setup.Module(SuperTablesData.Module, DataOf);
        setup.On<MatchEnded>(Count);
        setup.Check(() =>
        {
            foreach (var segment in Rules.segments.Values.SelectMany(segments => segments))
                if (Server.Feature<TableCatalogue>().Find(segment.tableId) is null)
                    throw Catalogue.Fault(TablesFile.Name, segment.tableId, "the super table names a table that isn't there");
            if (Rules.segments.Values.Any(segments => segments.Length > Rules.prizeFactors.Length)
                || Rules.prizeFactors.Any(factor => factor < 1))
                throw Catalogue.Fault(TablesFile.Name, "prizeFactors", "each segment of the super table needs one, of 1 or more");
        });
    }

    /// <summary>False only for a super table in whose place the player's coins lead to another one.</summary>
    public bool IsMeantFor(Caller player, TableConfig table)
    {
        var coins = player.Wallet.Balance(Goods.Coins);
        var segments = Array.FindAll(
            Rules.segments.GetValueOrDefault(table.Mode.ToString(), []), segment => segment.tableId == table.shortCode);
        return segments is [] || Array.Exists(segments, segment => segment.from < coins && coins <= segment.to);
    }

    [Call("SuperTable_Redeem")]
    SuperTable_RedeemEventDataOutput Redeem(Caller player, SuperTable_RedeemEventDataInput request)
    {
        if (!Rules.segments.ContainsKey(request.mode) || Rules.steps.ElementAtOrDefault(request.index) is not { } step)
            throw new Refusal("stepNotFound");
        var ladder = LadderOf(player, request.mode);
        if (ladder.points < step.unlockPoints || !ladder.redeemed.Add(request.index))
            throw new Refusal("stepNotRedeemable");
        var rewards = player.Wallet.Grant(
            PrizeOf(player, ladder, request.mode, request.index), because: $"superTable:{request.mode}:{request.index}");
        if (ladder.redeemed.Count == Rules.steps.Length)
            player.Record<SuperTableLadders>().byMode.Remove(request.mode);
        return new() { data = DataOf(player), rewards = rewards };
    }

    /// <summary>Requests don't name the type of their match, so the table tells.</summary>
    void Count(MatchEnded ended)
    {
        var mode = ended.Table.Mode.ToString();
        var segment = Array.FindIndex(Rules.segments.GetValueOrDefault(mode, []), segment => segment.tableId == ended.Table.shortCode);
        if (segment < 0 || ended.Result.result != MatchResult.Won)
            return;
        var ladder = LadderOf(ended.Player, mode);
        if (ladder.former is { } last && ended.Match.started < last.end
            && Array.Exists(Rules.steps, step => step.unlockPoints == last.points + 1))
        {
            last.factors[last.points++] = Rules.prizeFactors[segment];
            PayLeft(ended.Player, last, mode);
        }
        else if (ladder.points < Rules.steps.LastOrDefault()?.unlockPoints)
            ladder.factors[ladder.points++] = Rules.prizeFactors[segment];
    }

    /// <summary>Victories that are still to come count as won at the table to which the player's coins lead now.</summary>
    RewardAmount[] PrizeOf(Caller player, Ladder ladder, string mode, int index)
    {
        var coins = player.Wallet.Balance(Goods.Coins);
        var segment = Array.FindIndex(Rules.segments.GetValueOrDefault(mode, []), segment => segment.from < coins && coins <= segment.to);
        var (first, end) = ((int)(Rules.steps.ElementAtOrDefault(index - 1)?.unlockPoints ?? 0), (int)Rules.steps[index].unlockPoints);
        var factor = Enumerable.Range(first, Math.Max(1, end - first)).Average(victory =>
            victory >= ladder.points && segment >= 0 ? Rules.prizeFactors[segment] : ladder.factors.GetValueOrDefault(victory, 1));
        return [.. Rules.steps[index].rewards.Select(reward =>
            Amounts.Reward(reward.id, (long)Math.Round(reward.amount * factor), reward.properties))];
    }

    SuperTablesData DataOf(Caller player) => new() { Zivazo = DataOf(player, GameMode.Zivazo), Coinche = DataOf(player, GameMode.Coinche) };

    SuperTableData DataOf(Caller player, GameMode mode)
    {
        var ladder = LadderOf(player, mode.ToString());
        return new() { points = ladder.points, endDate = ladder.end.ToString("O"), steps = [.. Rules.steps.Select(StepOf)] };

        SuperTableStep StepOf(SuperTableStep step, int index) => new()
        {
            index = index,
            unlockPoints = step.unlockPoints,
            rewards = PrizeOf(player, ladder, mode.ToString(), index),
            isUnlocked = ladder.points >= step.unlockPoints,
            isRedeemed = ladder.redeemed.Contains(index),
            isRedeamable = ladder.points >= step.unlockPoints && !ladder.redeemed.Contains(index),
        };
    }

    /// <summary>The week's ladder. What the last one brought and wasn't collected is paid now.</summary>
    Ladder LadderOf(Caller player, string mode)
    {
        var ladders = player.Record<SuperTableLadders>().byMode;
        var (former, end) = (ladders.GetValueOrDefault(mode), Server.Feature<Calendar>().At("week").End);
        if (former is not null && Server.Now < former.end)
        {
            // It was begun while the clock ran ahead.
            if (former.end > end)
                former.end = end;
            return former;
        }

        var ladder = ladders[mode] = new() { end = end, former = former };
        if (former is not null)
        {
            former.former = null;
            PayLeft(player, former, mode);
        }

        return ladder;
    }

    void PayLeft(Caller player, Ladder ladder, string mode)
    {
        foreach (var (index, step) in Rules.steps.Index())
            if (ladder.points >= step.unlockPoints && ladder.redeemed.Add(index))
                player.Wallet.Grant(PrizeOf(player, ladder, mode, index), because: $"superTable:{mode}:{index}");
    }

    sealed class SuperTableLadders
    {
        public Dictionary<string, Ladder> byMode = [];
    }

    sealed class Ladder
    {
        public DateTime end;
        public int points;
        public HashSet<int> redeemed = [];

        /// <summary>The prize factor of each victory, by its place on the ladder.</summary>
        public Dictionary<int, int> factors = [];

        /// <summary>The week's before. A match that was begun in it, and heard of since, may still reach a step.</summary>
        public Ladder? former;
    }
}
