using Harbinet.Competition;
using Harbinet.Foundation;
using Harbinet.Server.Clubs;
using Harbinet.Server.Groups;

namespace Harbinet.Server.Race;

/// <summary>What a member has done in one week's race.</summary>
/// <param name="Club">To which it was given; also a former one.</param>
/// <param name="Goals">A bit for each goal whose prize was taken.</param>
/// <param name="IsClosed">The player has seen how it ended.</param>
sealed record MemberWeek(int Edition, string Club, long Given, long Goals, bool IsClosed);

/// <summary>How a race ended for a club.</summary>
sealed class RaceResult
{
    [NotStored] public int Edition { get; set; }

    public int rank;
    public int league;
    public int oldStars, newStars;

    /// <summary>How many races the club had been in by then.</summary>
    public int count;

    public GSData_ClubLeaderboardEntry[] clubs = [];
}

/// <summary>
/// Keeps what members have given, and how races ended. Nothing runs at a week's end: the race is closed for a club, once, when a member
/// next comes; the result then waits for the other members.
/// </summary>
sealed class RaceBook : Feature
{
    public const string Race = "race";

    ContestGroups Groups => Server.Feature<ContestGroups>();

    Calendar Calendar => Server.Feature<Calendar>();

    Database Database => Server.Database;

    /// <summary>What the player has given so far; nothing in a week without a donation.</summary>
    public MemberWeek WeekOf(string account, int edition) =>
        Read(Database.Query<(long, string, long, long, long)>(
            $"select edition, club, given, goals, is_closed from race_members where account = {account} and edition = {edition}"))
            .SingleOrDefault()
        ?? new(edition, "", 0, 0, false);

    /// <summary>Weeks whose end the player hasn't seen, the earliest first.</summary>
    public MemberWeek[] OpenWeeks(string account, int before) => Read(Database.Query<(long, string, long, long, long)>($"""
        select edition, club, given, goals, is_closed from race_members where account = {account} and edition < {before} and not is_closed order by edition
        """));

    /// <summary>What each member gave to a club in a week, by account.</summary>
    public Dictionary<string, long> GivenTo(string club, int edition) =>
        Database.Query<(string, long)>($"select account, given from race_members where club = {club} and edition = {edition}")
            .ToDictionary();

    /// <summary>Each unit is one point for the club and for the player.</summary>
    public void Give(Caller player, ClubState club, ContestGroup race, long amount)
    {
        Database.Execute($"""
            insert into race_members(account, edition, club, given) values({player.Id}, {race.Edition.Number}, {club.Id}, {amount})
            on conflict do update set given = given + excluded.given
            """);
        Server.Feature<Scores>().Add(Race, race.Edition.Number, club.Id, race.Tier, amount);
    }

    public void TakeGoals(string account, int edition, long goals) =>
        Database.Execute($"update race_members set goals = goals | {goals} where account = {account} and edition = {edition}");

    public void CloseFor(string account, string club, int edition) => Database.Execute($"""
        insert into race_members(account, edition, club, given, is_closed) values({account}, {edition}, {club}, 0, 1)
        on conflict do update set is_closed = 1
        """);

    public void Forget(string account, int edition) =>
        Database.Execute($"delete from race_members where account = {account} and edition = {edition}");

    public RaceResult? ResultOf(string club, int edition) =>
        Database.First<string>($"select json from race_results where club = {club} and edition = {edition}") is { } json
            ? Read(edition, json)
            : null;

    public RaceResult? LatestOf(string club) =>
        Database.Query<(long Edition, string Json)>(
            $"select edition, json from race_results where club = {club} order by edition desc limit 1") is [var row]
            ? Read((int)row.Edition, row.Json)
            : null;

    /// <summary>The club's race of this week; nothing before it has joined.</summary>
    public ContestGroup? RunningOf(string club) => Groups.Of(Race, Calendar.At(Race).Number, club);

    /// <summary>Sets league and stars by the final standings of the race that the club was in last, if it is over.</summary>
    public void CloseRaces(ClubState club)
    {
        while (Groups.Oldest(Race, club.Id) is { } group && group.Edition.End <= Server.Now)
        {
            // It may have been over once before, for a clock that ran ahead.
            if (ResultOf(club.Id, group.Edition.Number) is null)
                Close(club, group);
            Groups.Settle(group, club.Id);
        }
    }

    public GSData_ClubLeaderboardEntry[] ClubsOf(ContestGroup group, DateTime now) =>
        [.. Groups.Standings(group, now).Select((row, place) => RowOf(row, place + 1, group.Tier))];

    protected internal override void SetUp(Setup setup)
    {
        setup.Tables("race", """
            create table race_members(
                account text not null references accounts on delete cascade, edition integer not null, club text not null, given integer not null,
                goals integer not null default 0, is_closed integer not null default 0, primary key(account, edition)) without rowid;
            create index race_members_by_club on race_members(club, edition);
            create table race_results(
                club text not null references clubs on delete cascade, edition integer not null, json text not null,
                primary key(club, edition)) without rowid;
            """);
        setup.On<ClubEnded>(ended =>
        {
            Groups.Forget(ended.Club.Id);
            Server.Feature<Scores>().Forget(ended.Club.Id);
            Database.Execute($"delete from race_members where club = {ended.Club.Id} and is_closed");
        });
        setup.Hourly(() => Server.Feature<Scores>().ClearBefore(Race, Calendar.At(Race).Number - 1));
    }

    static MemberWeek[] Read(List<(long Edition, string Club, long Given, long Goals, long IsClosed)> rows) =>
        [.. rows.Select(static row => new MemberWeek((int)row.Edition, row.Club, row.Given, row.Goals, row.IsClosed == 1))];

    static RaceResult Read(int edition, string json)
    {
        var result = RecordJson.Read<RaceResult>(json);
        result.Edition = edition;
        return result;
    }

    void Close(ClubState club, ContestGroup group)
    {
        var clubs = ClubsOf(group, group.Edition.End);
        var (rank, rules) = (Array.FindIndex(clubs, row => row.id == club.Id) + 1, Server.Feature<HorseRace>().Rules);
        var league = rules.GetLeague(group.Tier) ?? rules.leagues[^1];
        var result = new RaceResult
        {
            rank = rank, league = league.id, clubs = clubs, oldStars = club.Stars, newStars = club.Stars + league.GetStars(rank),
            count = (LatestOf(club.Id)?.count ?? 0) + 1,
        };
        var step = league.IsInPromotionGroup(rank) ? 1 : league.IsInRelegationGroup(rank) ? -1 : 0;
        (club.Logo, club.Stars) = (club.Logo with { league = Math.Clamp(league.id + step, 0, rules.GetMaxLeague()) }, result.newStars);
        Server.Feature<ClubRegister>().Save(club);
        Database.Execute($"insert into race_results values({club.Id}, {group.Edition.Number}, {RecordJson.WriteSet(result)})");
        Prune(club.Id, group.Edition.Number);
    }

    /// <summary>Lets go of older results that no member waits for any more.</summary>
    void Prune(string club, int latest)
    {
        Database.Execute($"""
            delete from race_results where club = {club} and edition < {latest} and not exists(
                select 1 from club_members join race_members on race_members.account = club_members.account
                where club_members.club = {club} and race_members.edition = race_results.edition and not is_closed)
            """);
        Database.Execute($"""
            delete from race_members where club = {club} and edition < {latest} and is_closed
                and not exists(select 1 from race_results where club = {club} and race_results.edition = race_members.edition)
            """);
    }

    GSData_ClubLeaderboardEntry RowOf(Standing row, int rank, int league)
    {
        var entry = new GSData_ClubLeaderboardEntry { rank = rank, id = row.Participant, score = (int)Math.Min(row.Points, int.MaxValue) };
        if (row.Rival is { } rival)
        {
            var club = Groups.ClubOf(rival);
            (entry.name, entry.logo) = (club.name, new(club.background, club.shape, club.symbol, league));
        }
        else if (Server.Feature<ClubRegister>().Find(row.Participant) is { } club)
            (entry.name, entry.logo, entry.xrStars) = (club.Name, club.Logo with { league = league }, club.Stars);
        return entry;
    }
}
