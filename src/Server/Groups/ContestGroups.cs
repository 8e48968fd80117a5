using Harbinet.Competition;
using Harbinet.Server.Clubs;

namespace Harbinet.Server.Groups;

/// <summary>
/// Puts entrants into groups. A group is full of rivals when it opens, and each newcomer takes the weakest one's seat. Nothing runs when
/// an edition ends: from then on its standings are final, and each feature reads them when its player or club next comes.
/// </summary>
public sealed class ContestGroups : Feature
{
    readonly Dictionary<string, Contest> contests = [];
    RivalsFile rivals = null!;

    Calendar Calendar => Server.Feature<Calendar>();

    protected internal override void SetUp(Setup setup)
    {
        rivals = Server.Catalogue.Read<RivalsFile>("rivals");
        setup.Tables("groups", """
            create table contest_groups(id integer primary key, contest text not null, edition integer not null, tier integer not null,
                size integer not null, seed integer not null, weakest integer not null, strongest integer not null, has_room integer not null);
            create index contest_groups_with_room on contest_groups(contest, edition, tier, id) where has_room;
            create table contest_members(contest text not null, edition integer not null, participant text not null,
                group_id integer not null references contest_groups on delete cascade, joined integer not null, is_settled integer not null default 0,
                primary key(contest, edition, participant)) without rowid;
            create index contest_members_by_group on contest_members(group_id);
            create index contest_members_by_participant on contest_members(participant);
            """);
        setup.On<AccountErasing>(erasing => Forget(erasing.Player.Id));
    }

    /// <summary>What the game has to send to join; the seven fields of a feature's answer.</summary>
    public AsyncMatchmakingRequest Invitation(Caller player, string contest)
    {
        var (rules, entrant) = (contests[contest], contests[contest].EntrantOf(player) ?? throw new Refusal("notEntered"));
        return new()
        {
            participantId = entrant.Id,
            participantType = (int)entrant.Type,
            leaderboardId = Calendar.At(rules.CalendarEntry).Id,
            maxParticipants = rules.SizeOf(entrant.Tier),
        };
    }

    /// <summary>The participant's group in that edition, which runs on after the result if the clock is put back.</summary>
    public ContestGroup? Of(string contest, int edition, string participant) =>
        Server.Database.First<long>($"""
            select group_id from contest_members where contest = {contest} and edition = {edition} and participant = {participant}
            """) is > 0 and var id ? Load(id) : null;

    /// <summary>The earliest edition whose result the participant hasn't had, the running one included.</summary>
    public ContestGroup? Oldest(string contest, string participant) =>
        Server.Database.First<long>($"""
            select group_id from contest_members where contest = {contest} and participant = {participant} and not is_settled order by edition limit 1
            """) is > 0 and var id ? Load(id) : null;

    /// <summary>Those who were in a group with the participant in earlier editions, and haven't had their result.</summary>
    public List<string> CompanyOf(string participant, string contest, int before) => Server.Database.Query<string>($"""
        select distinct others.participant from contest_members own join contest_members others on others.group_id = own.group_id
        where own.participant = {participant} and own.contest = {contest} and own.edition < {before} and others.participant <> own.participant
            and not others.is_settled
        """);

    /// <summary>Joining again gives the same group.</summary>
    public ContestGroup Join(Caller player, string contest)
    {
        var rules = contests[contest];
        var edition = Running(rules);
        var entrant = rules.EntrantOf(player) ?? throw new Refusal("notEntered");
        if (Of(contest, edition.Number, entrant.Id) is { } joined)
            return joined;
        if (rules.Pair is { } pair)
        {
            pair(player, entrant);
            return Of(contest, edition.Number, entrant.Id) ?? throw new Refusal("noOpponentYet");
        }

        var withRoom = Server.Database.First<long>($"""
            select id from contest_groups where contest = {contest} and edition = {edition.Number} and tier = {entrant.Tier} and has_room order by id limit 1
            """);
        if (withRoom == 0)
            return Open(contest, entrant);
        Seat(withRoom, contest, edition, entrant);
        Server.Database.Execute($"""
            update contest_groups set has_room = (select count(*) from contest_members where group_id = {withRoom}) < size where id = {withRoom}
            """);
        return Load(withRoom)!;
    }

    /// <summary>A new group with these entrants, the rest of it rivals.</summary>
    public ContestGroup Open(string contest, params Entrant[] entrants) => Open(contest, Running(contests[contest]), entrants);

    /// <summary>For a contest that chooses opponents itself, and may do so late: as of a moment at which the edition ran.</summary>
    internal ContestGroup Open(string contest, Edition edition, params Entrant[] entrants)
    {
        var (rules, first) = (contests[contest], entrants[0]);
        var (size, (weakest, strongest)) = (rules.SizeOf(first.Tier), rules.RivalsOf(first));
        var hasRoom = rules.Pair is null && entrants.Length < size;
        Server.Database.Execute($"""
            insert into contest_groups(contest, edition, tier, size, seed, weakest, strongest, has_room)
            values({contest}, {edition.Number}, {first.Tier}, {size}, {Server.Chance.NextInt64()}, {weakest}, {strongest}, {hasRoom})
            """);
        var id = Server.Database.First<long>($"select last_insert_rowid()");
        foreach (var entrant in entrants)
            Seat(id, contest, edition, entrant);
        return Load(id)!;
    }

    /// <summary>People and rivals together, the best first; a person stands before a rival of the same score.</summary>
    public List<Standing> Standings(ContestGroup group, DateTime now)
    {
        var people = Server.Database.Query<(string Participant, long Points, long Reached)>($"""
            select members.participant, coalesce(points, 0), coalesce(at, joined) from contest_members members
            left join scores on board = members.contest and scores.edition = members.edition and scores.participant = members.participant
            where group_id = {group.Id}
            """).Select(static row => new Standing(row.Participant, row.Points, new(row.Reached, DateTimeKind.Utc)));
        return
        [
            .. people.Concat(group.Rivals.Select(rival => StandingOf(rival, group, now)))
                .OrderByDescending(static row => row.Points).ThenBy(static row => row.Rival is not null).ThenBy(static row => row.Reached),
        ];
    }

    /// <summary>The participant has had its result. A group is cleared with its last one.</summary>
    public void Settle(ContestGroup group, string participant)
    {
        Server.Database.Execute($"update contest_members set is_settled = 1 where group_id = {group.Id} and participant = {participant}");
        ClearIfSettled(group.Id);
    }

    /// <summary>For an account or a club that ends: rivals take its places.</summary>
    public void Forget(string participant)
    {
        var groups = Server.Database.Query<long>($"select group_id from contest_members where participant = {participant}");
        Server.Database.Execute($"delete from contest_members where participant = {participant}");
        groups.ForEach(ClearIfSettled);
    }

    public RivalPerson PersonOf(RivalPlayer rival) => rivals.people[rival.NameIn(rivals.people.Length)];

    /// <summary>A name that a real club has is that club's.</summary>
    public RivalClub ClubOf(RivalPlayer rival)
    {
        var (club, clubs) = (rivals.clubs[rival.NameIn(rivals.clubs.Length)], Server.Feature<ClubRegister>());
        var name = club.name;
        for (var number = 2; clubs.IsTaken(name); number++)
            name = $"{club.name} {number}";
        return club with { name = name };
    }

    internal void Add(Contest contest) => contests.Add(contest.Name, contest);

    /// <summary>Participant, tier and size are the server's own, whatever the request says of them.</summary>
    [Call("AsyncMatchmaking_JoinEvent")]
    HorseRace_JoinEventDataOutput Join(Caller player, JoinRequest request)
    {
        var contest = contests.Values.FirstOrDefault(contest => Calendar.At(contest.CalendarEntry).Id == request.leaderboardId)
            ?? throw new Refusal("noSuchEdition");
        var group = Join(player, contest.Name);
        return new()
        {
            SegmentId = $"{group.Id}",
            LeaderboardId = group.Edition.Id,
            ExpiryTime = new DateTimeOffset(group.Edition.End).ToUnixTimeSeconds(),
            MaxParticipants = group.Size,
            ParticipantType = contest.EntrantOf(player)!.Type,
            Participants = [.. group.Entrants.Select(static id => new HorseRaceSegmentParticipant { ParticipantId = id })],
        };
    }

    Edition Running(Contest contest) => Calendar.At(contest.CalendarEntry) is var edition && edition.Play.Holds(Server.Now)
        ? edition
        : throw new Refusal("editionNotRunning");

    void Seat(long group, string contest, Edition edition, Entrant entrant) => Server.Database.Execute($"""
        insert into contest_members(contest, edition, participant, group_id, joined) values({contest}, {edition.Number}, {entrant.Id}, {group}, {Server.Now})
        """);

    ContestGroup? Load(long id)
    {
        var row = Server.Database.Query<(string Contest, long Edition, long Tier, long Size, long Seed, long Weakest, long Strongest)>(
            $"select contest, edition, tier, size, seed, weakest, strongest from contest_groups where id = {id}");
        if (row is not [var group])
            return null;
        var entrants = Server.Database.Query<string>(
            $"select participant from contest_members where group_id = {id} order by joined, participant");
        return new(id, group.Contest, Calendar.Of(contests[group.Contest].CalendarEntry, (int)group.Edition),
            (int)group.Tier, (int)group.Size, group.Seed, group.Weakest, group.Strongest, entrants);
    }

    void ClearIfSettled(long group)
    {
        if (Server.Database.First<long>($"select count(*) from contest_members where group_id = {group} and not is_settled") == 0)
            Server.Database.Execute($"delete from contest_groups where id = {group}");
    }

    static Standing StandingOf(RivalPlayer rival, ContestGroup group, DateTime now)
    {
        var (points, reached) = (0L, group.Edition.Start);
        foreach (var gain in rival.GainsUntil(now))
            (points, reached) = (points + gain.Points, gain.At);
        return new(rival.Id, points, reached, rival);
    }

    sealed class JoinRequest : BaseDataInput
    {
        public string leaderboardId = "";

        public override string EventName => "AsyncMatchmaking_JoinEvent";
    }

    sealed record RivalsFile(RivalPerson[] people, RivalClub[] clubs);
}

public sealed record RivalPerson(string name, string avatar);

/// <summary>The numbers are those of a crest's parts.</summary>
public sealed record RivalClub(string name, int shape, int background, int symbol);
