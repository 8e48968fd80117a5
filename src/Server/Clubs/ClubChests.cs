using Harbinet.Club;
using Harbinet.Server.Events;
using Harbinet.Server.Prizes;
using Harbinet.Server.Social;
using Harbinet.Server.Tables;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Support;

namespace Harbinet.Server.Clubs;

/// <summary>
/// The chest that a club fills each week with its members' victories. Nothing runs when a week ends: a club's week begins with the first
/// who scores in it, leaves or changes the club, and is read as it then stood.
/// </summary>
public sealed class ClubChests : Feature
{
    /// <summary>What a victory promises.</summary>
    public const string Point = "clubChestPoint";

    const string File = "club-chest", Entry = "week", PreviousOpened = "previousClubChestRedeemed",
        CurrentOpened = "currentClubChestRedeemed";

    ChestFile file = null!;

    ClubRegister Clubs => Server.Feature<ClubRegister>();

    Edition Week => Server.Feature<Calendar>().At(Entry);

    /// <summary>Fixes who is counted in the club's week, and for which league, before either changes.</summary>
    internal void Begin(string clubId) => Begin(clubId, Week, gone: 0);

    protected internal override void SetUp(Setup setup)
    {
        file = Server.Catalogue.Read<ChestFile>(File);
        if (file.levels is []
            || !file.levels.Select(static level => level.victories)
                .SequenceEqual(file.levels.Select(static level => level.victories).Order())
            || file.byLeague is [])
            throw Catalogue.Fault(File, "levels", "the levels rise, and each league has a factor");
        setup.Check(() =>
        {
            if (Array.Find(file.levels, level => !Server.Feature<PrizeBook>().Has(level.prize)) is { } wrong)
                throw Catalogue.Fault(File, "levels", $"there is no \"{wrong.prize}\"");
        });
        setup.Config("clubChest", "default", new
        {
            active = 1, startClamp = file.startClamp, chestPauseDuration = file.pause,
            segments = file.levels.Select(static level =>
                new { points = level.victories, prizeVG = level.prize, leaguesPrize = Array.Empty<string>() }),
        });
        setup.Tables("club chests", """
            create table chest_weeks(
                club text not null references clubs on delete cascade, week integer not null, league integer not null,
                members integer not null, points integer not null, primary key(club, week)) without rowid;
            create table chest_shares(
                account text not null references accounts on delete cascade, week integer not null, club text not null,
                points integer not null, is_counted integer not null, is_opened integer not null, primary key(account, week)) without rowid;
            """);
        setup.UserData(PreviousOpened, false);
        setup.UserData(CurrentOpened, false);
        setup.Reward(Point, Score, static id => id == Point);
        setup.On<AppOpened>(opened => TellWhatIsOpened(opened.Player));
        setup.On<ClubLeft>(Leave);
        setup.On<MatchAdmission>(admission =>
        {
            if (Counts(admission.Player, admission.Table) && admission.Player.Club() is not null)
                admission.Win.Add(Amounts.Reward(Point, 1 + (long)MathF.Round(Server.Feature<Fire>().ClubChestBonus(admission.Player))));
        });
    }

    bool Counts(Caller player, TableConfig table) =>
        !table.IsTutorial && !table.HasTag("Bot") && !table.Costs.Any(static cost => cost.IsVideo())
        && (!table.IsForDuels() || Server.Feature<Duels>().Contributes(player, Server.Now));

    [Call(ClubChestContributionRequest.Call)]
    ClubChestContributionResponse GetContribution(Caller player)
    {
        TellWhatIsOpened(player);
        var week = Week;
        var answer = new ClubChestContributionResponse
        {
            operationCompleted = true, contribution = ContributionOf(player),
            clubChestEndDate = SecondsOf(week.End), previousClubChestEndDate = SecondsOf(week.Start),
        };
        if (player.Club() is not { } club)
            return answer;
        var state = StateOf(club.Id, week.Number);
        answer.chestParticipatingMembers = state.Members;
        answer.leaderboard.ownerRecords = RecordsOf(club, week, state);
        return answer;
    }

    [Call("ClubChest_Redeem")]
    ClubChestRedeemResponse Open(Caller player)
    {
        var answer = new ClubChestRedeemResponse { contribution = ContributionOf(player) };
        if (player.Club() is not { } club || ChestFor(player, club.Id) is not var (share, state))
            return answer;
        answer.rewards = Open(player, share, state);
        answer.transaction = new() { success = true, rewards = answer.rewards };
        (answer.operationCompleted, answer.clubId, answer.clubChestSegment) = (true, club.Id, LevelAt(state));
        answer.clubChestStartDate = SecondsOf(Server.Feature<Calendar>().Of(Entry, share.Week).Start);
        answer.contribution = ContributionOf(player);
        return answer;
    }

    RewardAmount[] Open(Caller player, Share share, WeekState state)
    {
        Server.Database.Execute($"update chest_shares set is_opened = 1 where account = {player.Id} and week = {share.Week}");
        var factor = file.byLeague.Nearest(state.League);
        var prize = Server.Feature<PrizeBook>().Draw(player, file.levels[LevelAt(state)].prize)
            .Select(each => Amounts.Reward(each.id, (long)(each.amount * factor)));
        var rewards = player.Wallet.Grant(Amounts.Merged(prize), because: $"clubChest:{share.Week}");
        TellWhatIsOpened(player);
        return rewards;
    }

    [Call("Test_PostClubChestScoreRpc", DevelopersOnly = true)]
    static void AddVictories(Caller player, Test_PostClubChestScoreBaseDataInput request)
    {
        player.Wallet.Grant([Amounts.Reward(Point, Math.Clamp(request.multiplier, 0, 1000))], AdminTools.Reason);
        player.NoteAdmin($"Test_PostClubChestScoreRpc {request.multiplier}");
    }

    /// <summary>
    /// The chest that the player can open, an older one first. An ended week's needs the first level; the running week's needs the last.
    /// </summary>
    (Share Share, WeekState State)? ChestFor(Caller player, string clubId)
    {
        if (LastOf(player.Id) is { IsOpened: false } last && last.Club == clubId
            && StateOf(clubId, last.Week) is var past && LevelAt(past) >= 0)
            return (last, past);
        var week = Week.Number;
        return ShareOf(player.Id, week) is { IsOpened: false, Points: > 0 } share
            && share.Club == clubId && StateOf(clubId, week) is var now && IsFull(now)
            ? (share, now)
            : null;
    }

    /// <summary>-1 before the first.</summary>
    int LevelAt(WeekState state) => Array.FindLastIndex(file.levels, level => level.victories <= state.Points / Math.Max(1, state.Members));

    bool IsFull(WeekState state) => LevelAt(state) == file.levels.Length - 1;

    /// <summary>Those who were there when the week began, and newcomers who come from no other club; but a full chest stays full.</summary>
    bool TakesPart(string clubId, DateTime joined, Share? share, WeekState state) => share is null
        ? joined < Week.Start || !IsFull(state)
        : share.Club == clubId && (share.IsCounted || !IsFull(state));

    /// <summary>The player may have changed clubs during the match.</summary>
    IEnumerable<RewardAmount> Score(Caller player, RewardAmount reward, string because)
    {
        var week = Week;
        if (Clubs.Of(player.Id) is not { } club || Clubs.MembershipOf(player.Id) is not { } member)
            return [];
        var (share, state) = (ShareOf(player.Id, week.Number), StateOf(club.Id, week.Number));
        if (!TakesPart(club.Id, member.Joined, share, state))
            return [];
        Begin(club.Id, week, gone: 0);
        var isCounted = share?.IsCounted ?? member.Joined < week.Start;
        var newcomers = isCounted ? 0 : 1;
        // A newcomer's first victory counts for as many as keep the level that the club has reached.
        var kept = LevelAt(state) is >= 0 and var level ? file.levels[level].victories * (state.Members + newcomers) - state.Points : 0;
        Server.Database.Execute($"""
            update chest_weeks set points = points + {Math.Max(reward.amount, kept)}, members = members + {newcomers} where club = {club.Id} and week = {week.Number}
            """);
        if (share is not { Points: > 0 })
            ForgetBefore(player.Id, LastOf(player.Id)?.Week ?? week.Number);
        Server.Database.Execute($"""
            insert into chest_shares(account, week, club, points, is_counted, is_opened) values({player.Id}, {week.Number}, {club.Id}, {reward.amount}, 1, 0)
            on conflict do update set points = points + excluded.points, is_counted = 1
            """);
        return [reward];
    }

    /// <summary>
    /// Whoever leaves, or is removed, gets at once what could have been opened. Points and place in the count stay, so that no threshold
    /// sinks, and there is no part in another club's chest this week.
    /// </summary>
    void Leave(ClubLeft left)
    {
        while (ChestFor(left.Player, left.Club.Id) is var (share, state))
            Open(left.Player, share, state);
        var week = Week;
        var wasThere = left.Joined < week.Start ? 1 : 0;
        Begin(left.Club.Id, week, wasThere);
        Server.Database.Execute($"""
            insert into chest_shares(account, week, club, points, is_counted, is_opened) values({left.Player.Id}, {week.Number}, {left.Club.Id}, 0, {wasThere}, 0)
            on conflict do nothing
            """);
    }

    void Begin(string clubId, Edition week, int gone) => Server.Database.Execute($"""
        insert into chest_weeks(club, week, league, members, points)
        select {clubId}, {week.Number}, coalesce(json_extract(json, '$.logo.league'), 0), {gone} + {CountAt(clubId, week)}, 0 from clubs where id = {clubId}
        on conflict do nothing
        """);

    long CountAt(string clubId, Edition week) =>
        Server.Database.First<long>($"select count(*) from club_members where club = {clubId} and joined < {week.Start}");

    WeekState StateOf(string clubId, int week) =>
        Server.Database.Query<(long League, long Members, long Points)>(
            $"select league, members, points from chest_weeks where club = {clubId} and week = {week}") is [var row]
            ? new((int)row.League, (int)row.Members, (int)row.Points)
            : new(Clubs.Find(clubId)?.Logo.league ?? 0, (int)CountAt(clubId, Server.Feature<Calendar>().Of(Entry, week)), 0);

    Share? ShareOf(string account, int week) => Shares(Server.Database.Query<(long, string, long, long, long)>(
        $"select week, club, points, is_counted, is_opened from chest_shares where account = {account} and week = {week}"))
        .FirstOrDefault();

    /// <summary>
    /// Of the ended weeks in which the player scored, the first whose chest still waits to be opened, however long ago, else the latest.
    /// </summary>
    Share? LastOf(string account)
    {
        var ended = Shares(Server.Database.Query<(long, string, long, long, long)>($"""
            select week, club, points, is_counted, is_opened from chest_shares
            where account = {account} and week < {Week.Number} and points > 0 order by week
            """));
        // In a club that was left, nothing waits: one that has filled since is the others'.
        return ended.Find(share => !share.IsOpened && share.Club == ended[^1].Club && LevelAt(StateOf(share.Club, share.Week)) >= 0)
            ?? ended.LastOrDefault();
    }

    static List<Share> Shares(List<(long Week, string Club, long Points, long IsCounted, long IsOpened)> rows) =>
        rows.ConvertAll(static row => new Share((int)row.Week, row.Club, (int)row.Points, row.IsCounted == 1, row.IsOpened == 1));

    void ForgetBefore(string account, int week) =>
        Server.Database.Execute($"delete from chest_shares where account = {account} and week < {week}");

    void TellWhatIsOpened(Caller player)
    {
        player.Data.Set(PreviousOpened, LastOf(player.Id)?.IsOpened ?? false);
        player.Data.Set(CurrentOpened, ShareOf(player.Id, Week.Number)?.IsOpened ?? false);
    }

    ClubChestContribution ContributionOf(Caller player)
    {
        var (week, own) = (Week.Number, Clubs.Of(player.Id));
        var share = ShareOf(player.Id, week);
        return new()
        {
            previousWeek = LastOf(player.Id) is { } last ? Describe(last.Club, StateOf(last.Club, last.Week), true, last.Points) : null,
            currentWeek = (share?.Club ?? own?.Id) is { } club && StateOf(club, week) is var state
                ? Describe(club, state,
                    own is not null && TakesPart(own.Id, Clubs.MembershipOf(player.Id)!.Joined, share, state), share?.Points ?? 0)
                : null,
        };

        static WeeklyChestContribution Describe(string club, WeekState state, bool takesPart, int points) => new()
        {
            startingClub = club, startingClubLeague = state.League, startingClubNumMembers = state.Members,
            totalContribution = state.Points, paticipateInChest = takesPart, yourContribution = points,
        };
    }

    LeaderboardContribution[] RecordsOf(ClubState club, Edition week, WeekState state)
    {
        var members = Server.Database.Query<(string Account, string Name, long Joined, string? Club, long Points, long IsCounted)>($"""
            select m.account, a.name, m.joined, s.club, coalesce(s.points, 0), coalesce(s.is_counted, 0)
            from club_members m join accounts a on a.id = m.account left join chest_shares s on s.account = m.account and s.week = {week.Number}
            where m.club = {club.Id} order by coalesce(s.points, 0) desc, m.joined
            """);
        var records = members.Select(row => new LeaderboardContribution
        {
            leaderboardId = club.Id, ownerId = row.Account, username = row.Name,
            score = TakesPart(club.Id, new(row.Joined, DateTimeKind.Utc),
                row.Club is null ? null : new(week.Number, row.Club, (int)row.Points, row.IsCounted == 1, false), state)
                ? (int)row.Points
                : -1,
        }).ToList();
        // The game adds up every score, those of whoever has no part too.
        if (state.Points - records.Sum(static record => record.score) is not 0 and var rest)
            records.Add(new() { leaderboardId = club.Id, score = rest });
        for (var i = 0; i < records.Count; i++)
            records[i].rank = i + 1;
        return [.. records];
    }

    static long SecondsOf(DateTime moment) => (long)(moment - DateTime.UnixEpoch).TotalSeconds;

    /// <param name="IsCounted">Among the members by whom the points are divided.</param>
    sealed record Share(int Week, string Club, int Points, bool IsCounted, bool IsOpened);

    /// <summary>A club's week: its league at the start, and what has been reached by how many.</summary>
    sealed record WeekState(int League, int Members, int Points);

    sealed record ChestFile(string startClamp, string pause, float[] byLeague, ChestLevel[] levels);

    sealed record ChestLevel(int victories, string prize);
}
