using Harbinet.Club;
using Harbinet.Competition;
using Harbinet.Players;
using Harbinet.Server.Clubs;
using Harbinet.Server.Competition;
using Harbinet.Server.Groups;
using Harbinet.TowerClubWar.Server;

namespace Harbinet.Server.ClubWar;

/// <summary>
/// The clubs at war and their rosters. A club enters when one of its members looks at the war. Those that came before the battles are
/// paired by strength, as of the battles' start; any other gets a computer club. The roster are the members of that moment.
/// </summary>
sealed class WarClubs : Feature
{
    const string VictoriesBoard = "clubWar", Season = "season";

    /// <summary>How many wars a club's strength comes from, and among how many of the last ones they are looked for.</summary>
    const int CountedWars = 3, KeptWars = 8;

    const int RowsPerTidying = 1000;

    /// <summary>With less time left for battles, a club that comes gets no enemy.</summary>
    static readonly TimeSpan LeastTime = TimeSpan.FromHours(6);

    const int MostRemembered = 5000;

    /// <summary>
    /// Members as they were last read, who are the same until their row is another. Each blow shows a hundred of them, and changes one.
    /// </summary>
    readonly Dictionary<string, TowerClubWarLeaderboardData> members = [];

    WarFile rules = null!;

    ContestGroups Groups => Server.Feature<ContestGroups>();

    ClubRegister Clubs => Server.Feature<ClubRegister>();

    Calendar Calendar => Server.Feature<Calendar>();

    /// <summary>The war as this club sees it, up to now. Nothing for a club that has none, and can't get one any more.</summary>
    /// <param name="club">Null asks for a club that has ended, or for one that is only looked at.</param>
    public WarSides? SidesOf(string id, ClubState? club, WarTimes times)
    {
        var own = Find(times.Number, id) ?? (club is null ? null : Enter(club, times));
        if (own is null)
            return null;
        if (own.enemy == "" && times.Battles.Start <= Server.Now)
            own = Pair(own, times);
        var enemy = own.enemy == "" ? null : Find(times.Number, own.enemy);
        var sides = new WarSides(own, enemy, RosterOf(own, times.Number), enemy is null ? [] : RosterOf(enemy, times.Number));
        if (enemy is not null)
            CatchUp(sides, times);
        return sides;
    }

    /// <summary>The player's place in the roster of that war.</summary>
    public WarSeat? SeatOf(string account, int war) =>
        Server.Database.Query<(string Club, long HasLeft, string Json)>(
            $"select club, has_left, json from war_roster where account = {account} and war = {war}") is [var row]
            ? new(row.Club, row.HasLeft == 1, RecordJson.Read<TowerClubWarLeaderboardData>(row.Json))
            : null;

    public void Keep(int war, WarClub club) => Server.Database.Execute($"""
        update war_clubs set enemy = {club.enemy}, swords = {club.towers.Sum(static tower => tower.swordsWon)}, json = {RecordJson.WriteSet(club)}
        where war = {war} and club = {club.Id}
        """);

    public void Keep(int war, TowerClubWarLeaderboardData member) => Server.Database.Execute($"""
        update war_roster set swords = {member.contribution.Sum(static tower => tower.swordsWon)}, json = {RecordJson.WriteSet(member)}
        where war = {war} and account = {member.id}
        """);

    /// <summary>The player has had everything of that war.</summary>
    public void Release(string account, int war) =>
        Server.Database.Execute($"delete from war_roster where account = {account} and war = {war}");

    /// <summary>When something happens next in the club's war without anybody doing it.</summary>
    public DateTime? NextEvent(WarSides? sides, WarTimes times)
    {
        var change = times.NextChange(Server.Now);
        if (sides?.Enemy is not { } enemy || !Rival.Is(enemy.Id) || GroupOf(sides.Own, times) is not { } group)
            return change;
        var blow = new RivalClub(group, times, rules).NextBlow(enemy);
        return blow is null || change < blow ? change : blow;
    }

    protected internal override void SetUp(Setup setup)
    {
        rules = Server.Catalogue.Read<WarFile>(WarFile.Name);
        setup.Tables("clubWar", """
            create table war_clubs(war integer not null, club text not null, strength integer not null, enemy text not null default '',
                swords integer not null default 0, json text not null, primary key(war, club)) without rowid;
            create index war_clubs_waiting on war_clubs(war, strength) where enemy = '';
            create index war_clubs_by_club on war_clubs(club, war);
            create table war_roster(account text not null references accounts on delete cascade, war integer not null, club text not null,
                has_left integer not null default 0, swords integer not null default 0, json text not null, primary key(account, war)) without rowid;
            create index war_roster_by_club on war_roster(war, club);
            """);
        setup.Contest(new(WarTimes.Entry, WarTimes.Entry, EntrantOf, static _ => 2, StrengthsOfRivals)
        {
            // A look at the war does all that a join asks for.
            Pair = (player, _) => Server.Feature<ClubWars>().ViewOf(player),
        });
        setup.On<ClubLeft>(left =>
        {
            var war = Calendar.At(WarTimes.Entry);
            if (Server.Now < war.End)
                Server.Database.Execute($"update war_roster set has_left = 1 where account = {left.Player.Id} and war = {war.Number} and club = {left.Club.Id}");
        });
        setup.On<ClubEnded>(ended => Server.Database.Execute(
            $"delete from war_clubs where club = {ended.Club.Id} and enemy = '' and war = {Calendar.At(WarTimes.Entry).Number}"));
        setup.Leaderboard(new(VictoriesBoard, "club_war", Season, IsOfClubs: true));
        setup.Hourly(ClearOldWars);
    }

    Entrant? EntrantOf(Caller player) =>
        Calendar.IsOpenFor(player, WarTimes.Entry) && player.Club() is { } club ? EntrantOf(club.Id, club.Logo) : null;

    static Entrant EntrantOf(string club, ClubLogoData logo) => new(club, logo.league, SegmentParticipantType.Group);

    (long, long) StrengthsOfRivals(Entrant entrant)
    {
        var strength = Server.Database.First<long>($"select strength from war_clubs where club = {entrant.Id} order by war desc limit 1");
        return ((long)Math.Round(strength * rules.rivals.weakest), (long)Math.Round(strength * rules.rivals.strongest));
    }

    WarClub? Find(int war, string club)
    {
        if (Server.Database.Query<(long Strength, string Json)>($"select strength, json from war_clubs where war = {war} and club = {club}")
            is not [var row])
            return null;
        var found = new WarClub { Id = club, Strength = (int)row.Strength };
        RecordJson.ReadInto(row.Json, found);
        return found;
    }

    WarClub? Enter(ClubState club, WarTimes times)
    {
        var (now, battles) = (Server.Now, times.Battles);
        if (now < times.War.Announced || now > battles.End - LeastTime)
            return null;
        var entering = new WarClub
        {
            Id = club.Id,
            Strength = StrengthOf(club),
            name = club.Name,
            logo = club.Logo,
            stars = club.Stars,
            entered = now
        };
        Insert(times.Number, entering);
        return entering;
    }

    /// <summary>
    /// A club that ends leaves its computer enemy here. Their group goes, and the next one may give that enemy's id again.
    /// </summary>
    void Insert(int war, WarClub club) => Server.Database.Execute($"""
        insert or replace into war_clubs(war, club, strength, enemy, json) values({war}, {club.Id}, {club.Strength}, {club.enemy}, {RecordJson.WriteSet(club)})
        """);

    int StrengthOf(ClubState club)
    {
        var thrown = Server.Database.Query<long>(
            $"select swords from war_clubs where club = {club.Id} and enemy <> '' order by war desc limit {CountedWars}");
        return Math.Max(rules.swordsAtFirst,
            thrown is [] ? rules.swordsAtFirst * Clubs.MembersOf(club.Id).Count(MayFight) : (int)Math.Round(thrown.Average()));
    }

    /// <summary>Clubs are open to players long before the war is.</summary>
    bool MayFight(ClubMembership member) => Calendar.IsOpenFor(Server.Player(member.Account), WarTimes.Entry);

    WarClub Pair(WarClub own, WarTimes times)
    {
        var since = own.entered < times.Battles.Start ? times.Battles.Start : own.entered;
        var partner = since > times.Battles.Start ? null : PartnerOf(own, times.Number);
        var enemy = partner is null ? null : Find(times.Number, partner);
        var entrants = new[] { own, enemy }.OfType<WarClub>().Select(static club => EntrantOf(club.Id, club.logo)).ToArray();
        var group = Groups.Open(WarTimes.Entry, times.War, entrants);
        if (enemy is null)
            Insert(times.Number, enemy = RivalClub.Enter(group, rules, Groups, own.Id, own.logo.league, since));
        own.enemy = enemy.Id;
        enemy.enemy = own.Id;
        own.paired = enemy.paired = since;
        foreach (var club in (WarClub[])[own, enemy])
        {
            Keep(times.Number, club);
            foreach (var member in Clubs.MembersOf(club.Id))
                if (member.Joined <= since)
                    Enlist(Server.Player(member.Account), member, club.Id, times.Number);
        }

        return own;
    }

    /// <summary>The closest in strength among those that wait, if none of the two is twice as strong as the other.</summary>
    string? PartnerOf(WarClub own, int war)
    {
        var (least, most) = ((own.Strength + 1) / 2, own.Strength * 2);
        var above = Server.Database.Query<(string Club, long Strength)>($"""
            select club, strength from war_clubs where war = {war} and enemy = '' and strength between {own.Strength} and {most} and club <> {own.Id}
            order by strength limit 1
            """);
        var below = Server.Database.Query<(string Club, long Strength)>($"""
            select club, strength from war_clubs where war = {war} and enemy = '' and strength between {least} and {own.Strength} and club <> {own.Id}
            order by strength desc limit 1
            """);
        return above.Concat(below).OrderBy(club => Math.Abs(club.Strength - own.Strength))
            .Select(static club => club.Club).FirstOrDefault();
    }

    /// <summary>Whoever came here from another club that is at war already stays in that one's roster.</summary>
    void Enlist(Caller player, ClubMembership member, string club, int war) => Server.Database.Execute($"""
        insert into war_roster(account, war, club, json) values({player.Id}, {war}, {club}, {RecordJson.WriteSet(Describe(player, member, WarClub.NewTowers()))})
        on conflict do nothing
        """);

    internal static TowerClubWarLeaderboardData Describe(
        Caller player, ClubMembership? member, TowerClubWarTowerStatus[] contribution) =>
        new()
        {
            id = player.Id, name = player.Name, division = (int)player.Data.Number(PlayerKeys.Division), league = player.Grade(),
            isOwner = member?.Role == ClubRegister.Owner, avatarId = player.Data.Text(PlayerKeys.Avatar),
            monthlyPassEndDate = player.Data.Text(PlayerKeys.MonthlyPassEndDate),
            extraMonthlyPassEndDate = player.Data.Text(PlayerKeys.ExtraMonthlyPassEndDate),
            clubJoinDate = member is null ? "" : Window.Write(member.Joined), contribution = contribution,
        };

    /// <returns>Whether the player had another name, picture or frame in the roster.</returns>
    internal static bool Renew(TowerClubWarLeaderboardData member, Caller player)
    {
        var now = Describe(player, null, member.contribution);
        if ((member.name, member.avatarId, member.monthlyPassEndDate, member.extraMonthlyPassEndDate)
            == (now.name, now.avatarId, now.monthlyPassEndDate, now.extraMonthlyPassEndDate))
            return false;
        (member.name, member.avatarId) = (now.name, now.avatarId);
        (member.monthlyPassEndDate, member.extraMonthlyPassEndDate) = (now.monthlyPassEndDate, now.extraMonthlyPassEndDate);
        return true;
    }

    List<TowerClubWarLeaderboardData> RosterOf(WarClub club, int war) => Rival.Is(club.Id)
        ? club.members
        : [.. Server.Database.Query<string>($"select json from war_roster where war = {war} and club = {club.Id}").Select(MemberIn)];

    /// <summary>For showing only: what changes is read by <see cref="SeatOf"/>.</summary>
    TowerClubWarLeaderboardData MemberIn(string json)
    {
        if (members.Count > MostRemembered)
            members.Clear();
        return members.TryGetValue(json, out var known) ? known : members[json] = RecordJson.Read<TowerClubWarLeaderboardData>(json);
    }

    /// <summary>The group of the club's war, with the dates of the battles: its computer club strikes while they last.</summary>
    ContestGroup? GroupOf(WarClub club, WarTimes times) =>
        Groups.Of(WarTimes.Entry, times.Number, club.Id) is { } group ? group with { Edition = times.Battles } : null;

    void CatchUp(WarSides sides, WarTimes times)
    {
        var (own, enemy, now) = (sides.Own, sides.Enemy!, Server.Now);
        if (Rival.Is(enemy.Id) && GroupOf(own, times) is { } group && new RivalClub(group, times, rules).CatchUp(enemy, own, now))
            Keep(times.Number, enemy);
        if (now < times.War.End || own.isCounted)
            return;
        foreach (var (club, other) in (ReadOnlySpan<(WarClub, WarClub)>)[(own, enemy), (enemy, own)])
        {
            club.isCounted = true;
            Keep(times.Number, club);
            if (club.ScoreAgainst(other) > other.ScoreAgainst(club) && Clubs.Find(club.Id) is not null)
                Server.Feature<Scores>().Add(VictoriesBoard, Calendar.At(Season, times.War.End).Number, club.Id, 0, 1);
        }
    }

    /// <summary>
    /// Members who have thrown nothing have nothing to get. A war goes when nobody waits for anything of it, and no strength comes from it.
    /// </summary>
    void ClearOldWars()
    {
        var running = Calendar.At(WarTimes.Entry).Number;
        Server.Database.Execute($"""
            delete from war_roster where (account, war) in (select account, war from war_roster where war < {running} and swords = 0 limit {RowsPerTidying})
            """);
        var old = Server.Database.Query<(long War, string Club)>($"""
            select war, club from war_clubs where war < {running - KeptWars} and not exists (select 1 from war_roster where war_roster.war = war_clubs.war
                and war_roster.club in (war_clubs.club, war_clubs.enemy)) limit {RowsPerTidying}
            """);
        foreach (var (war, club) in old)
        {
            if (Groups.Of(WarTimes.Entry, (int)war, club) is { } group)
                Groups.Settle(group, club);
            Server.Database.Execute($"delete from war_clubs where war = {war} and club = {club}");
        }
    }
}

/// <summary>Both clubs of a war and their rosters. There is no enemy before the battles.</summary>
sealed record WarSides(
    WarClub Own, WarClub? Enemy, List<TowerClubWarLeaderboardData> OwnMembers, List<TowerClubWarLeaderboardData> EnemyMembers)
{
    public int Score => Enemy is null ? 0 : Own.ScoreAgainst(Enemy);

    public int EnemyScore => Enemy?.ScoreAgainst(Own) ?? 0;

    /// <summary>As that club sees it. Nothing for any other.</summary>
    public WarSides? SeenBy(string club) => club == Own.Id ? this : club == Enemy?.Id ? new(Enemy, Own, EnemyMembers, OwnMembers) : null;
}

/// <summary>A player's place in a roster. Whoever has left the club keeps it, without a part in the chest.</summary>
sealed record WarSeat(string Club, bool HasLeft, TowerClubWarLeaderboardData Member);
