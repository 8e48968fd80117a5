using Harbinet.Server.Social;
using Harbinet.Sorvel.Clubs;
using static Harbinet.Sorvel.Clubs.ClubsConstants;
using static Harbinet.Sorvel.Clubs.ClubsError;

namespace Harbinet.Server.Clubs;

/// <summary>Members recommend their club to friends. It opens no door: the club's conditions hold for them as for others.</summary>
sealed class ClubShares : Feature
{
    ClubRegister Clubs => Server.Feature<ClubRegister>();

    ClubDesk Desk => Server.Feature<ClubDesk>();

    TimeSpan Duration => Sorvel.Duration.Parse(Clubs.Rules.ShareDuration);

    DateTime Oldest => Server.Now - Duration;

    /// <summary>Players ask about their own affairs only.</summary>
    public static void DemandSelf(Caller player, string userId)
    {
        if (userId.Length > 0 && userId != player.Id)
            throw new CallFailed("These are another player's.", CallFailure.Forbidden);
    }

    protected internal override void SetUp(Setup setup)
    {
        setup.Tables("club shares", """
            create table club_shares(
                sender text not null references accounts on delete cascade, invited text not null references accounts on delete cascade,
                club text not null references clubs on delete cascade, at integer not null, primary key(sender, invited, club)) without rowid;
            create index club_shares_by_invited on club_shares(invited);
            create index club_shares_by_club on club_shares(club);
            """);
        setup.On<ClubJoined>(joined => Forget(joined.Player.Id, joined.Club.Id));
        // The news outlast the recommendation itself.
        setup.On<ClubEnded>(ended => Server.Database.Execute(
            $"delete from notifications where code = {NotificationCodes.SHARE} and json_extract(content, '$.clubId') = {ended.Club.Id}"));
        setup.Hourly(() => Server.Database.Execute($"delete from club_shares where at <= {Oldest}"));
    }

    [Call(ClubsCalls.Share)]
    ClubsOperationResponse Share(Caller player, ClubShareRequest request)
    {
        if (player.Club() is not { } club)
            return ClubsOperationResponse.Refused(NOT_HAVE_CLUB);
        if (!Server.Feature<Friendships>().AreFriends(player.Id, request.friendId))
            return ClubsOperationResponse.Refused(NOT_HAVE_PERMISSIONS);
        var friend = Server.Player(request.friendId);
        if (friend.Club()?.Id == club.Id)
            return ClubsOperationResponse.Refused(ALREADY_HAVE_CLUB);
        if (Server.Database.First<long>(
            $"select 1 from club_shares where sender = {player.Id} and invited = {friend.Id} and club = {club.Id} and at > {Oldest}") == 1)
            return ClubsOperationResponse.Refused(SHARE_ALREADY_SENT);
        if (Server.Database.First<long>($"select count(*) from club_shares where sender = {player.Id} and at > {Oldest}")
            >= Clubs.Rules.MaxShareSent)
            return ClubsOperationResponse.Refused(TOO_MANY_SHARE_SENT);
        if (Server.Database.First<long>($"select count(*) from club_shares where invited = {friend.Id} and at > {Oldest}")
            >= Clubs.Rules.MaxShareReceived)
            return ClubsOperationResponse.Refused(TOO_MANY_SHARE_RECEIVED);
        Server.Database.Execute($"insert or replace into club_shares values({player.Id}, {friend.Id}, {club.Id}, {Server.Now})");
        friend.Notify(NotificationCodes.SHARE, ClubDesk.News(club, player, friend), player);
        return Desk.Done(club, player);
    }

    [Call(ClubsCalls.AcceptShare)]
    ClubsOperationResponse Accept(Caller player, ClubShareAcceptRequest request) =>
        Server.Database.First<long>(
            $"select 1 from club_shares where invited = {player.Id} and club = {request.clubId} and at > {Oldest}") == 1
            ? Server.Feature<ClubJoining>().Ask(player, request.clubId)
            : ClubsOperationResponse.Refused(SHARE_NOT_FOUND);

    [Call(ClubsCalls.GetSharesReceived)]
    ClubsShareInfoResponse Received(Caller player, ClubGetSharesInfoRequest request)
    {
        DemandSelf(player, request.userId);
        return Describe(Server.Database.Query<(string, string, string, long)>(
            $"select sender, invited, club, at from club_shares where invited = {player.Id} and at > {Oldest} order by at"));
    }

    [Call(ClubsCalls.GetSharesSent)]
    ClubsShareInfoResponse Sent(Caller player, ClubGetSharesInfoRequest request)
    {
        DemandSelf(player, request.userId);
        return Describe(Server.Database.Query<(string, string, string, long)>(
            $"select sender, invited, club, at from club_shares where sender = {player.Id} and at > {Oldest} order by at"));
    }

    /// <summary>Forgets a recommendation, and the news of it that wait for the player.</summary>
    void Forget(string invited, string clubId)
    {
        Server.Database.Execute($"delete from club_shares where invited = {invited} and club = {clubId}");
        Server.Database.Execute(
            $"delete from notifications where account = {invited} and code = {NotificationCodes.SHARE} and json_extract(content, '$.clubId') = {clubId}");
    }

    ClubsShareInfoResponse Describe(List<(string Sender, string Invited, string Club, long At)> shares) => new()
    {
        shares =
        [
            .. from share in shares
               let club = Clubs.Find(share.Club)!
               let start = new DateTime(share.At, DateTimeKind.Utc)
               select new ClubShareInfo
               {
                   senderId = share.Sender, invitedId = share.Invited, clubId = club.Id, clubName = club.Name, clubLevel = 1,
                   clubLogo = RecordJson.Write(club.Logo), startDate = start.ToString("O"), endDate = (start + Duration).ToString("O"),
               },
        ],
    };
}
