using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Server.Tables;

/// <summary>Tables that open for some hours every day, each with a prize for playing a few matches in that time.</summary>
sealed class TimeTables : Feature
{
    /// <summary>By account: when its game has to hear of the next opening.</summary>
    readonly Dictionary<string, Deadline> reminders = [];

    TablesFile.TimeTableEntry[] Entries => Server.Feature<TableCatalogue>().File.timeTables;

    protected internal override void SetUp(Setup setup)
    {
        setup.On<AppOpened>(opened => Tell(opened.Player));
        setup.On<Arrived>(arrived => CatchUp(arrived.Player));
        setup.On<Departed>(departed => RemindLater(departed.Player.Id));
        setup.On<MatchAdmission>(Admit);
        setup.On<MatchStarted>(started => Count(started.Player, started.Match.table, progress => progress.played++));
        // One that began before this window was never counted in it.
        setup.On<MatchAnnulled>(annulled =>
            Count(annulled.Player, annulled.Match.table, progress => progress.played -= annulled.Match.started < progress.opening ? 0 : 1));
        setup.On<MatchPayout>(PayWithLastMatch);
        setup.On<MatchEnded>(ended =>
            Count(ended.Player, ended.Match.table, progress => progress.won += ended.Result.result == MatchResult.Won ? 1 : 0));
    }

    [Call("TimeTable_Redeem")]
    RedeemAnswer Redeem(Caller player, RedeemRequest request)
    {
        var entry = EntryOf(request.shortCode) ?? throw new Refusal("tableNotFound");
        var prize = TakePrize(ProgressOf(player, entry), entry) ?? throw new Refusal("noPrizeDue");
        var rewards = player.Wallet.Grant(prize, because: $"timeTable:{request.shortCode}");
        Tell(player);
        return new(rewards);
    }

    TablesFile.TimeTableEntry? EntryOf(string? shortCode) => Array.Find(Entries, entry => entry.table.shortCode == shortCode);

    void Admit(MatchAdmission admission)
    {
        if (EntryOf(admission.Table.shortCode) is not { } entry)
            return;
        if (!WindowOf(entry).Holds(Server.Now))
            admission.Refuse("tableClosed");
        if (admission.Player.Grade() < entry.table.gradeLimit)
            admission.Refuse("gradeTooLow");
        if (RecordFor(admission.Player, entry).HasNoMatchLeft)
            admission.Refuse("noMatchLeft");
    }

    void Count(Caller player, string table, Action<Progress> count)
    {
        if (EntryOf(table) is not { } entry)
            return;
        count(ProgressOf(player, entry));
        Tell(player);
    }

    /// <summary>A table without a match left is locked, and a locked table's chest can't be opened.</summary>
    void PayWithLastMatch(MatchPayout payout)
    {
        if (EntryOf(payout.Table.shortCode) is { table.hasMatchLimit: true } entry)
            payout.Prize.AddRange(TakePrize(ProgressOf(payout.Player, entry), entry) ?? []);
    }

    /// <summary>By the count that games show on the chest: of matches, also where the prize names victories.</summary>
    static RewardAmount[]? TakePrize(Progress progress, TablesFile.TimeTableEntry entry)
    {
        if (progress.isRedeemed || entry.table.prizes is not [var prize, ..] || progress.played < prize.ScoreTarget)
            return null;
        progress.isRedeemed = true;
        return prize.rewards ?? [];
    }

    void Tell(Caller player) =>
        player.Push(
            NotificationCodeId.TimeTable, new TimeTableNotification { tables = [.. Entries.Select(entry => RecordFor(player, entry))] });

    /// <summary>
    /// A game whose line was down has missed what was told meanwhile, also over a line that the server took for a good one.
    /// </summary>
    void CatchUp(Caller player)
    {
        if (player.Record<TimeTableProgress>().byTable.Count > 0)
            Tell(player);
        RemindLater(player.Id);
    }

    void RemindLater(string accountId)
    {
        if (reminders.Remove(accountId, out var former))
            former.Cancel();
        if (Entries.Length == 0 || Server.Connections.Of(accountId) is [])
            return;
        reminders[accountId] = Server.Deadlines.At(Entries.Min(entry => Server.Feature<Calendar>().At(entry.calendar).Gone), () =>
        {
            Tell(Server.Player(accountId));
            RemindLater(accountId);
        });
    }

    /// <summary>The running window, or the last one while its prize can be collected, or the next.</summary>
    Window WindowOf(TablesFile.TimeTableEntry entry) => Server.Feature<Calendar>().At(entry.calendar).Play;

    /// <summary>The progress in the running window or the next. What was earned in the last and not collected is paid now.</summary>
    Progress ProgressOf(Caller player, TablesFile.TimeTableEntry entry)
    {
        var (all, opening) = (player.Record<TimeTableProgress>().byTable, WindowOf(entry).Start);
        var former = all.GetValueOrDefault(entry.table.shortCode);
        if (former?.opening == opening)
            return former;
        var progress = all[entry.table.shortCode] = new() { opening = opening };
        if (former is not null && TakePrize(former, entry) is { } prize)
            player.Wallet.Grant(prize, because: $"timeTable:{entry.table.shortCode}");
        return progress;
    }

    TimeTableConfig RecordFor(Caller player, TablesFile.TimeTableEntry entry)
    {
        var (record, progress) = (RecordJson.Read<TimeTableConfig>(RecordJson.WriteSet(entry.table)), ProgressOf(player, entry));
        record.eventInstanceId = $"{record.shortCode}_{progress.opening:yyyyMMdd}";
        record.window = new() { start = progress.opening.ToString("O"), end = Window.Write(WindowOf(entry).End) };
        record.scores = new() { playScore = progress.played, victoryScore = progress.won };
        record.prizes?.FirstOrDefault()?.isRedeemed = progress.isRedeemed;
        return record;
    }

    sealed record RedeemRequest(string? shortCode);

    sealed record RedeemAnswer(RewardAmount[] rewards);

    sealed class TimeTableProgress
    {
        public Dictionary<string, Progress> byTable = [];
    }

    sealed class Progress
    {
        public DateTime opening;
        public int played;
        public int won;
        public bool isRedeemed;
    }
}
