using Harbinet.Club;
using Harbinet.Server.Players;
using Harbinet.Server.Social;
using Harbinet.Sorvel.Clubs;
using static Harbinet.Sorvel.Clubs.ClubsConstants;

namespace Harbinet.Server.Clubs;

/// <summary>Answers what games ask about clubs, and says what they are told.</summary>
sealed class ClubDesk : Feature
{
    const int MostClubsAtOnce = 10;

    /// <summary>
    /// How often each of its heads can change a club: each time all its members' games load it again. With a pace for all of them, one
    /// could keep the owner from ever putting them out.
    /// </summary>
    readonly Paces<string> changes = new(20, TimeSpan.FromSeconds(3));

    /// <summary>
    /// What a member was last told of the club. After news of it all the others ask at once, and mostly nothing is written in between.
    /// </summary>
    (string Club, long Writes, DateTime At, ClubData Data) latest;

    ClubRegister Clubs => Server.Feature<ClubRegister>();

    /// <summary>The club with all that its members' rows show. Only members get the daily message.</summary>
    public ClubData Describe(ClubState club, Caller viewer)
    {
        var data = Describe(club, Clubs.MembersOf(club.Id), hasRows: true);
        data.dailyMessage = data.members.Exists(member => member.userId == viewer.Id) ? club.Message : "";
        return data;
    }

    /// <summary>For lists, without the members' user data.</summary>
    public ClubData Summarize(ClubState club) => Describe(club, Clubs.MembersOf(club.Id), hasRows: false);

    public ClubsOperationResponse Done(ClubState? club, Caller player) =>
        new() { OperationCompleted = true, Club = club is null ? null : Describe(club, player) };

    /// <summary>The news that a player gets of something that one has done to another.</summary>
    public static ClubNotificationMessage News(ClubState club, Caller from, Caller? to = null) => new()
    {
        clubId = club.Id, clubName = club.Name, from = MemberOf(from, from.Data.Text(USERDATA_KEY_CLUB_ROLE), isRow: true),
        to = MemberOf(to ?? from, (to ?? from).Data.Text(USERDATA_KEY_CLUB_ROLE), isRow: false),
    };

    /// <summary>False when the player has changed the club so often that it has to wait.</summary>
    public bool MayChange(Caller player) => changes.Take(player.Id, Server.Now);

    /// <summary>Pushes news to all members but the one who has caused them.</summary>
    public void TellMembers(ClubState club, int code, Caller from) =>
        from.TellOthers(
            Clubs.MembersOf(club.Id).Select(static member => member.Account).Where(account => account != from.Id), code, News(club, from));

    protected internal override void SetUp(Setup setup) => setup.Hourly(() => changes.Tidy(Server.Now));

    [Call("Club_GetMyClubData")]
    object GetOwn(Caller player, ClubsGetClubBaseDataInput _) =>
        new { club = player.Club() is { } club ? DescribeOwn(club, player) : null };

    [Call(ClubsCalls.GetClubById)]
    ClubsGetClubByIdResponse GetOne(Caller player, ClubGetClubByIdRequest request) =>
        new()
        {
            club = (request.clubId.Length == 0 ? player.Club() : Clubs.Find(request.clubId)) is { } club ? Describe(club, player) : null
        };

    [Call(ClubsCalls.GetClubsByIds)]
    ClubsGetClubsByIdsResponse GetSome(Caller _, ClubGetClubsByIdsRequest request) =>
        new() { clubs = [.. request.clubIds.Distinct().Take(MostClubsAtOnce).Select(Clubs.Find).OfType<ClubState>().Select(Summarize)] };

    /// <summary>By a piece of the name; just that name comes first. The cursor is the last place of the page before.</summary>
    [Call(ClubsCalls.Search)]
    Search Find(Caller _, ClubSearchRequest request)
    {
        var (letters, limit) = (PlainLetters.Of(ClubRegister.KeyOf(request.key)), Clubs.Rules.MaxSearchResults);
        return Search.For(
            database => letters.Length == 0 ? [] : database.Query<(string Id, string Place)>($"""
                select id, (plain(key) <> {letters}) || key as place from clubs
                where instr(plain(key), {letters}) and place > {request.cursor ?? ""}
                order by place limit {limit + 1}
                """),
            (_, found) => new ClubsSearchResponse
            {
                result = new()
                {
                    clubs = [.. found.Take(limit).Select(row => Clubs.Find(row.Id)).OfType<ClubState>().Select(Summarize)],
                    cursor = found.Count > limit ? found[limit - 1].Place : "",
                },
            });
    }

    /// <summary>Clubs that would take the player, the open ones first and of these whoever has won last.</summary>
    [Call(ClubsCalls.GetSuggested)]
    Search Suggest(Caller player, ClubGetSuggestedRequest _)
    {
        var id = player.Id;
        var tables = Clubs.TablesOf(player);
        var limit = Clubs.Rules.MaxSuggested;
        var room = Clubs.Rules.MembersMax;
        return Search.For(
            database => database.Query<string>($"""
                select id from clubs
                where min_table <= {tables} and not exists(select 1 from club_bans where club = clubs.id and account = {id})
                  and (select count(*) from club_members where club = clubs.id) < {room}
                order by is_open desc, victory desc limit {limit}
                """),
            (_, found) => new ClubsGetSuggeestedResponse { clubs = [.. found.Select(Clubs.Find).OfType<ClubState>().Select(Summarize)] });
    }

    ClubData DescribeOwn(ClubState club, Caller member)
    {
        if (latest.Club != club.Id || latest.Writes != Server.Database.Writes || latest.At.Date != Server.Now.Date)
            latest = (club.Id, Server.Database.Writes, Server.Now, Describe(club, member));
        return latest.Data;
    }

    static ClubMember MemberOf(Caller player, string role, bool isRow) =>
        new() { userId = player.Id, role = role, userdata = isRow ? RecordJson.Write(player.RowData()) : "" };

    ClubData Describe(ClubState club, List<ClubMembership> members, bool hasRows)
    {
        var data = new ClubData
        {
            id = club.Id, name = club.Name, displayName = club.Name, description = club.Description, displayDescription = club.Description,
            open = club.IsOpen, joinSkillMin = club.MinTable, level = 1, langTag = club.Language, creatorId = club.Founder,
            members = [.. members.Select(member => hasRows ? MemberOf(Server.Player(member.Account), member.Role, isRow: true)
                : new() { userId = member.Account, role = member.Role, userdata = "" })],
            edgeCount = members.Count, maxCount = Clubs.Rules.MembersMax, lastSeen = club.Changed.ToString("O"),
            createTime = SecondsOf(club.Founded), updateTime = SecondsOf(club.Changed),
        };
        data.SetLogo(club.Logo);
        data.SetCustomData(new ZivazoClubCustomData
        {
            xrStars = club.Stars, VanityItems = club.VanityItems, messageWrittenDate = club.MessageWritten?.ToString("O") ?? "",
        });
        return data;
    }

    static long SecondsOf(DateTime moment) => (long)(moment - DateTime.UnixEpoch).TotalSeconds;
}
