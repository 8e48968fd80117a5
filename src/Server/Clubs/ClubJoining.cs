using Harbinet.Server.Social;
using Harbinet.Sorvel.Clubs;
using static Harbinet.Sorvel.Clubs.ClubsConstants;
using static Harbinet.Sorvel.Clubs.ClubsError;

namespace Harbinet.Server.Clubs;

/// <summary>How players come into a club and out of it. An open club takes them at once; a private one answers their request.</summary>
sealed class ClubJoining : Feature
{
    /// <summary>How often a player can come to the same club, which hears of it each time.</summary>
    readonly Paces<(string Account, string Club)> comings = new(3, TimeSpan.FromHours(1));

    ClubRegister Clubs => Server.Feature<ClubRegister>();

    ClubDesk Desk => Server.Feature<ClubDesk>();

    DateTime Oldest => Server.Now - Clubs.File.RequestDuration;

    protected internal override void SetUp(Setup setup)
    {
        setup.Tables("club requests", """
            create table club_requests(
                club text not null references clubs on delete cascade, account text not null references accounts on delete cascade,
                at integer not null, primary key(club, account)) without rowid;
            create index club_requests_by_account on club_requests(account);
            create table club_bans(
                club text not null references clubs on delete cascade, account text not null references accounts on delete cascade,
                primary key(club, account)) without rowid;
            create index club_bans_by_account on club_bans(account);
            """);
        setup.On<ClubJoined>(joined => Server.Database.Execute($"delete from club_requests where account = {joined.Player.Id}"));
        // News of a club's members don't name the club, so they go when the player has left it.
        setup.On<ClubLeft>(left => Server.Feature<StoredNotifications>()
            .Forget(left.Player.Id, NotificationCodes.JOIN, NotificationCodes.PROMOTE, NotificationCodes.CHANGE_OWNER));
        setup.Hourly(() =>
        {
            comings.Tidy(Server.Now);
            Server.Database.Execute($"delete from club_requests where at <= {Oldest}");
        });
    }

    /// <summary>What a player who wants to join is told.</summary>
    public ClubsOperationResponse Ask(Caller player, string clubId)
    {
        if (ProblemWith(player, clubId, out var club) is var problem and not 0)
            return ClubsOperationResponse.Refused(problem);
        if (!club.IsOpen && HasAsked(player.Id, club.Id))
            return ClubsOperationResponse.Refused(JOIN_REQUEST_ALREADY_ACTIVE);
        if (!comings.Take((player.Id, club.Id), Server.Now))
            return ClubsOperationResponse.Refused(MAX_JOIN_REQUEST);
        if (club.IsOpen)
        {
            Clubs.Enter(player, club);
            Clubs.Write(club, SystemMessageChatType.CLUB_JOIN_ACCEPT, player);
            TellOwner(player, club);
            return Desk.Done(club, player);
        }

        if (Server.Database.First<long>($"select count(*) from club_requests where account = {player.Id} and at > {Oldest}")
            >= Clubs.Rules.MaxJoinRequestsForUser
            || Server.Database.First<long>($"select count(*) from club_requests where club = {club.Id} and at > {Oldest}")
                >= Clubs.Rules.MaxJoinRequestsForClub)
            return ClubsOperationResponse.Refused(MAX_JOIN_REQUEST);
        Server.Database.Execute($"insert or replace into club_requests values({club.Id}, {player.Id}, {Server.Now})");
        var officers = Clubs.MembersOf(club.Id).Where(member => Clubs.RoleOf(member.Role).Allows(PermissionType.joinRequest));
        player.TellOthers(officers.Select(static member => member.Account), NotificationCodes.JOIN_REQUEST, ClubDesk.News(club, player));
        return Desk.Done(club, player);
    }

    [Call(ClubsCalls.JoinRequest)]
    ClubsOperationResponse Ask(Caller player, ClubJoinRequest request) => Ask(player, request.clubId);

    [Call(ClubsCalls.JoinResponse)]
    ClubsOperationResponse Answer(Caller player, ClubJoinResponseRequest request)
    {
        if (ProblemWithRight(player, request.clubId, out var club) is var problem and not 0)
            return ClubsOperationResponse.Refused(problem);
        if (!HasAsked(request.userId, club.Id))
            return ClubsOperationResponse.Refused(JOIN_REQUEST_NOT_FOUND);
        var other = Server.Player(request.userId);
        if (!request.accepted)
        {
            Forget(club.Id, request.userId);
            Clubs.Write(club, SystemMessageChatType.CLUB_JOIN_REFUSE, player, other);
            return Desk.Done(club, player);
        }

        if (other.Club() is not null)
            return ClubsOperationResponse.Refused(ALREADY_HAVE_CLUB);
        if (Clubs.CountOf(club.Id) >= Clubs.Rules.MembersMax)
            return ClubsOperationResponse.Refused(MAX_MEMBERS);
        Clubs.Enter(other, club);
        Clubs.Write(club, SystemMessageChatType.CLUB_JOIN_ACCEPT, player, other);
        other.Tell(NotificationCodes.ACCEPTED, ClubDesk.News(club, player, other), player);
        TellOwner(other, club);
        return Desk.Done(club, player);
    }

    /// <summary>An owner hands the club over first, unless nobody else is in it.</summary>
    [Call(ClubsCalls.Leave)]
    ClubsOperationResponse Leave(Caller player, ClubLeaveRequest request)
    {
        if (player.Club() is not { } club || (request.clubId.Length > 0 && request.clubId != club.Id))
            return ClubsOperationResponse.Refused(NOT_HAVE_CLUB);
        var isLast = Clubs.CountOf(club.Id) == 1;
        if (!isLast && Clubs.MembershipOf(player.Id)!.Role == ClubRegister.Owner)
            return ClubsOperationResponse.Refused(OWNER_CANNOT_LEAVE_THE_CLUB);
        Clubs.Remove(player, club);
        if (isLast)
            return Desk.Done(null, player);

        Desk.TellMembers(club, NotificationCodes.LEAVE, player);
        // Games read a kept promotion as word of somebody who has left.
        OwnerFor(player, club).Remember(NotificationCodes.PROMOTE, ClubDesk.News(club, player), player);
        Clubs.Write(club, SystemMessageChatType.CLUB_LEAVE, player);
        return Desk.Done(club, player);
    }

    [Call(ClubsCalls.GetUserRequests)]
    ClubsGetUserJoinRequestPendingResponse RequestsOf(Caller player, ClubGetUserJoinRequestPendingRequest request)
    {
        ClubShares.DemandSelf(player, request.userId);
        return new()
        {
            requests =
            [
                .. Server.Database.Query<string>($"select club from club_requests where account = {player.Id} and at > {Oldest} order by at limit {LimitOf(request.limit)}")
                    .Select(id => new UserJoinRequestData { clubId = id, clubData = Desk.Summarize(Clubs.Find(id)!) }),
            ],
        };
    }

    [Call(ClubsCalls.RemoveAllUserRequests)]
    ClubsOperationResponse Withdraw(Caller player, ClubRemoveAllUserJoinRequestPendingRequest request)
    {
        ClubShares.DemandSelf(player, request.userId);
        Server.Database.Execute($"delete from club_requests where account = {player.Id}");
        return Desk.Done(null, player);
    }

    [Call(ClubsCalls.RemoveUserRequests)]
    ClubsOperationResponse Withdraw(Caller player, ClubRemoveUserJoinRequestPendingRequest request)
    {
        ClubShares.DemandSelf(player, request.userId);
        foreach (var club in request.clubIds)
            Forget(club, player.Id);
        return Desk.Done(null, player);
    }

    /// <summary>Nothing for whoever may not answer them: a game may not know yet that its player no longer may.</summary>
    [Call(ClubsCalls.GetClubRequests)]
    ClubsGetClubJoinRequestPendingResponse RequestsTo(Caller player, ClubGetClubJoinRequestPendingRequest request) => new()
    {
        requests = ProblemWithRight(player, request.clubId, out var club) != 0 ? [] :
        [
            .. Server.Database.Query<string>(
                $"select account from club_requests where club = {club.Id} and at > {Oldest} order by at limit {LimitOf(request.limit)}")
                .Select(id => new ClubJoinRequestData
                {
                    userId = id,
                    userData = RecordJson.Write(Players.PublicDataExtension.RowData(Server.Player(id)))
                }),
        ],
    };

    [Call(ClubsCalls.RemoveAllClubRequests)]
    ClubsOperationResponse Clear(Caller player, ClubRemoveAllClubJoinRequestPendingRequest request)
    {
        if (ProblemWithRight(player, request.clubId, out var club) is var problem and not 0)
            return ClubsOperationResponse.Refused(problem);
        Server.Database.Execute($"delete from club_requests where club = {club.Id}");
        return Desk.Done(club, player);
    }

    [Call(ClubsCalls.RemoveClubRequests)]
    ClubsOperationResponse Clear(Caller player, ClubRemoveClubJoinRequestPendingRequest request)
    {
        if (ProblemWithRight(player, request.clubId, out var club) is var problem and not 0)
            return ClubsOperationResponse.Refused(problem);
        foreach (var account in request.userIds)
            Forget(club.Id, account);
        return Desk.Done(club, player);
    }

    static int LimitOf(int wanted) => wanted <= 0 ? -1 : wanted;

    int ProblemWith(Caller player, string clubId, out ClubState club)
    {
        club = Clubs.Find(clubId)!;
        return !Clubs.AreOpenFor(player) ? NOT_HAVE_PERMISSIONS
            : player.Club() is not null ? ALREADY_HAVE_CLUB
            : club is null ? CLUB_IS_DEAD
            : Server.Database.First<long>($"select 1 from club_bans where club = {clubId} and account = {player.Id}") == 1
                ? BANNED_FROM_CLUB
            : Clubs.TablesOf(player) < club.MinTable ? NOT_ENOUGH_JOIN_SKILL
            : Clubs.CountOf(clubId) >= Clubs.Rules.MembersMax ? MAX_MEMBERS
            : 0;
    }

    int ProblemWithRight(Caller player, string clubId, out ClubState club)
    {
        club = player.Club()!;
        return club is null ? NOT_HAVE_CLUB
            : (clubId.Length > 0 && clubId != club.Id)
                || !Clubs.RoleOf(Clubs.MembershipOf(player.Id)!.Role).Allows(PermissionType.joinRequest)
                ? NOT_HAVE_PERMISSIONS
            : 0;
    }

    bool HasAsked(string account, string clubId) =>
        Server.Database.First<long>($"select 1 from club_requests where club = {clubId} and account = {account} and at > {Oldest}") == 1;

    void Forget(string clubId, string account) =>
        Server.Database.Execute($"delete from club_requests where club = {clubId} and account = {account}");

    void TellOwner(Caller newcomer, ClubState club) =>
        OwnerFor(newcomer, club).Notify(NotificationCodes.JOIN, ClubDesk.News(club, newcomer), newcomer);

    /// <summary>The owner as the one to be told, who keeps only the latest word of each who comes and goes.</summary>
    Caller OwnerFor(Caller player, ClubState club)
    {
        var owner = Clubs.MembersOf(club.Id).First(static member => member.Role == ClubRegister.Owner).Account;
        Server.Feature<StoredNotifications>().Forget(owner, player.Id, NotificationCodes.JOIN, NotificationCodes.PROMOTE);
        return Server.Player(owner);
    }
}
