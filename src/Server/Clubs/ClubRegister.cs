using System.Text;
using Harbinet.Server.Home;
using Harbinet.Server.Social;
using Harbinet.Server.Tables;
using Harbinet.Sorvel;
using Harbinet.Sorvel.Clubs;
using Harbinet.Zivazo.Core.Rules;
using static Harbinet.Sorvel.Clubs.ClubsConstants;

namespace Harbinet.Server.Clubs;

/// <summary>
/// Who is in which club. A player is in one at most. All that changes a membership goes through here, so that the members' user data
/// stay right and whoever keeps something for clubs hears of it.
/// </summary>
public sealed class ClubRegister : Feature
{
    public const string Switch = "clubs";
    public const string Owner = "owner", Coleader = "coleader", Member = "member";

    internal ClubsFile File { get; private set; } = null!;

    internal ClubsConfig Rules => File.rules;

    /// <summary>The player's club; null for one who has none.</summary>
    public ClubState? Of(string account) => Find(Server.Database.First<string>($"select club from club_members where account = {account}"));

    /// <summary>Null for a club that has ended, or never was.</summary>
    public ClubState? Find(string? id)
    {
        if (id is null || Server.Database.Query<(string Name, long IsOpen, long MinTable, string Json)>(
            $"select name, is_open, min_table, json from clubs where id = {id}") is not [var row])
            return null;
        var club = new ClubState { Id = id, Name = row.Name, IsOpen = row.IsOpen == 1, MinTable = (int)row.MinTable };
        RecordJson.ReadInto(row.Json, club);
        return club;
    }

    /// <summary>Those who have been in it longest come first.</summary>
    public List<ClubMembership> MembersOf(string clubId) =>
        [.. Server.Database.Query<(string Account, string Role, long Joined)>(
                $"select account, role, joined from club_members where club = {clubId} order by joined, account")
            .Select(static row => new ClubMembership(row.Account, row.Role, new(row.Joined, DateTimeKind.Utc)))];

    public ClubMembership? MembershipOf(string account) =>
        Server.Database.Query<(string Role, long Joined)>($"select role, joined from club_members where account = {account}") is [var row]
            ? new(account, row.Role, new(row.Joined, DateTimeKind.Utc))
            : null;

    /// <summary>Keeps what was changed in a club, and tells its members' user data.</summary>
    public void Save(ClubState club)
    {
        club.Changed = Server.Now;
        Server.Feature<ClubChests>().Begin(club.Id);
        Server.Database.Execute(
            $"update clubs set is_open = {(club.IsOpen ? 1 : 0)}, min_table = {club.MinTable}, json = {RecordJson.WriteSet(club)} where id = {club.Id}");
        var logo = RecordJson.Write(club.Logo);
        foreach (var member in MembersOf(club.Id))
            Server.Player(member.Account).Data.Set(USERDATA_KEY_CLUB_LOGO, logo);
    }

    protected internal override void SetUp(Setup setup)
    {
        File = Server.Catalogue.Read<ClubsFile>("clubs");
        setup.Config("clubs", "default", Rules);
        setup.Tables("clubs", """
            create table clubs(
                id text primary key, name text not null, key text not null unique, is_open integer not null, min_table integer not null,
                victory integer not null, json text not null) without rowid;
            create index clubs_by_victory on clubs(is_open desc, victory desc);
            create table club_members(
                account text primary key references accounts on delete cascade, club text not null references clubs on delete cascade,
                role text not null, joined integer not null) without rowid;
            create index club_members_by_club on club_members(club, joined);
            """,
            "create index clubs_by_founder on clubs(json_extract(json, '$.founder'))");
        foreach (var key in (string[])
            [USERDATA_KEY_CLUB_ID, USERDATA_KEY_CLUB_NAME, USERDATA_KEY_CLUB_ROLE, USERDATA_KEY_CLUB_LOGO, USERDATA_KEY_CLUB_JOINED])
            setup.UserData(key, "");
        setup.UserData(USERDATA_KEY_CLUB_LEVEL, 0);

        setup.Feature<Channels>()
            .AddGroups(clubId => Server.Database.Query<string>($"select account from club_members where club = {clubId}"));
        setup.On<Acquaintance>(pair => pair.AreClubMates |= Of(pair.Player.Id) is { } club && Of(pair.Other.Id)?.Id == club.Id);
        setup.On<AccountErasing>(erasing => LeaveForEver(erasing.Player));
        setup.On<MatchEnded>(ended =>
        {
            if (ended.Result.result == MatchResult.Won)
                Server.Database.Execute(
                    $"update clubs set victory = {Server.Now} where id = (select club from club_members where account = {ended.Player.Id})");
        });
    }

    /// <summary>How many numbered tables the player has opened.</summary>
    internal int TablesOf(Caller player) => NumberedTables().Count(table => TableCatalogue.IsUnlockedFor(player, table));

    internal IEnumerable<TableConfig> NumberedTables() =>
        Server.Feature<TableCatalogue>().File.tables.Where(static table => table.IsNumbered)
            .DistinctBy(static table => table.chooseTableOrder);

    internal bool AreOpenFor(Caller player) => Server.Feature<FeatureSwitches>().IsOn(player, Switch);

    internal Role RoleOf(string id) => Rules.Roles.Find(role => role.id == id)!;

    /// <summary>Names are the same when only their letters' case or their spaces differ.</summary>
    internal static string KeyOf(string name) =>
        string.Join(' ', name.Normalize(NormalizationForm.FormKC).ToLowerInvariant().Split(' ', StringSplitOptions.RemoveEmptyEntries));

    internal bool IsTaken(string name) => Server.Database.First<long>($"select 1 from clubs where key = {KeyOf(name)}") == 1;

    internal long CountOf(string clubId) => Server.Database.First<long>($"select count(*) from club_members where club = {clubId}");

    internal void Found(Caller player, ClubState club)
    {
        Server.Database.Execute($"""
            insert into clubs(id, name, key, is_open, min_table, victory, json)
            values({club.Id}, {club.Name}, {KeyOf(club.Name)}, {(club.IsOpen ? 1 : 0)}, {club.MinTable}, {Server.Now}, {RecordJson.WriteSet(club)})
            """);
        Enter(player, club, Owner);
    }

    internal void Enter(Caller player, ClubState club, string role = Member)
    {
        Server.Database.Execute($"insert into club_members values({player.Id}, {club.Id}, {role}, {Server.Now})");
        Describe(player, club, role);
        Server.Raise(new ClubJoined(player, club));
    }

    /// <summary>Takes the player out, and ends a club that nobody is left in.</summary>
    internal void Remove(Caller player, ClubState club)
    {
        var joined = MembershipOf(player.Id)!.Joined;
        Server.Database.Execute($"delete from club_members where account = {player.Id}");
        Describe(player, null, "");
        Server.Raise(new ClubLeft(player, club, joined));
        if (CountOf(club.Id) > 0)
            return;
        Server.Database.Execute($"delete from clubs where id = {club.Id}");
        Server.Feature<Channels>().Clear(Channels.GroupOf(club.Id).id);
        Server.Raise(new ClubEnded(club));
    }

    internal void SetRole(Caller player, string role)
    {
        Server.Database.Execute($"update club_members set role = {role} where account = {player.Id}");
        player.Data.Set(USERDATA_KEY_CLUB_ROLE, role);
    }

    /// <summary>A line of the club's own in its chat.</summary>
    /// <param name="about">Whom it is about; by default whoever has caused it.</param>
    internal void Write(ClubState club, SystemMessageChatType kind, Caller by, Caller? about = null)
    {
        about ??= by;
        Server.Feature<Channels>().Write(Channels.GroupOf(club.Id), by, new
        {
            messageType = CLUB_SYSTEM_MESSAGE,
            content = RecordJson.Write(new ClubChatMessageSystemContent
            {
                systemMessageType = kind.ToString(), toUserId = about.Id,
                toUsername = about.Name, toRoleId = MembershipOf(about.Id)?.Role ?? "",
            }),
        }, about);
    }

    void Describe(Caller player, ClubState? club, string role)
    {
        player.Data.Set(USERDATA_KEY_CLUB_ID, club?.Id ?? "");
        player.Data.Set(USERDATA_KEY_CLUB_NAME, club?.Name ?? "");
        player.Data.Set(USERDATA_KEY_CLUB_ROLE, role);
        player.Data.Set(USERDATA_KEY_CLUB_LOGO, club is null ? "" : RecordJson.Write(club.Logo));
        player.Data.Set(USERDATA_KEY_CLUB_LEVEL, club is null ? 0 : 1);
        player.Data.Set(USERDATA_KEY_CLUB_JOINED, club is null ? "" : Server.Now);
    }

    void LeaveForEver(Caller player)
    {
        Server.Database.Execute(
            $"update clubs set json = json_set(json, '$.founder', '') where json_extract(json, '$.founder') = {player.Id}");
        if (Of(player.Id) is not { } club)
            return;
        var others = MembersOf(club.Id).Where(member => member.Account != player.Id)
            .OrderBy(static member => member.Role != Coleader).ToArray();
        var isOwner = MembershipOf(player.Id)!.Role == Owner;
        Remove(player, club);
        if (!isOwner || others is not [var first, ..])
            return;
        var heir = Server.Player(first.Account);
        SetRole(heir, Owner);
        Write(club, SystemMessageChatType.CLUB_OWNER, heir);
    }

    /// <summary>What the designer writes in clubs.json.</summary>
    internal sealed record ClubsFile(ClubsConfig rules, int longestMessage, string requestDuration, CrestParts crest)
    {
        public TimeSpan RequestDuration => Duration.Parse(requestDuration);
    }

    internal sealed record CrestParts(int backgrounds, int shapes, int symbols, int leagues);
}

public static class ClubsExtension
{
    /// <summary>The player's club; null for one who has none.</summary>
    public static ClubState? Club(this Caller player) => player.Server.Feature<ClubRegister>().Of(player.Id);
}
