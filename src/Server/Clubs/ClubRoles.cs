using Harbinet.Server.Social;
using Harbinet.Sorvel.Clubs;
using static Harbinet.Sorvel.Clubs.ClubsConstants;
using static Harbinet.Sorvel.Clubs.ClubsError;

namespace Harbinet.Server.Clubs;

/// <summary>What members may do to each other. Their roles in clubs.json say who may.</summary>
sealed class ClubRoles : Feature
{
    ClubRegister Clubs => Server.Feature<ClubRegister>();

    ClubDesk Desk => Server.Feature<ClubDesk>();

    /// <summary>The former owner becomes a plain member.</summary>
    [Call(ClubsCalls.ChangeOwner)]
    ClubsOperationResponse HandOver(Caller player, ClubChangeOwnerRequest request) =>
        To(player, request.clubId, request.newOwnerId, PermissionType.changeOwner, (club, other) =>
        {
            Clubs.SetRole(player, ClubRegister.Member);
            Clubs.SetRole(other, ClubRegister.Owner);
            other.Notify(NotificationCodes.CHANGE_OWNER, ClubDesk.News(club, player, other), player);
            Clubs.Write(club, SystemMessageChatType.CLUB_OWNER, player, other);
            return 0;
        });

    [Call(ClubsCalls.Promote)]
    ClubsOperationResponse Promote(Caller player, ClubPromoteRequest request) =>
        To(player, request.clubId, request.userId, PermissionType.promote, (club, other) =>
            SetRole(player, club, other, ClubRegister.Coleader, NotificationCodes.PROMOTE));

    [Call(ClubsCalls.Demote)]
    ClubsOperationResponse Demote(Caller player, ClubDemoteRequest request) =>
        To(player, request.clubId, request.userId, PermissionType.demote, (club, other) =>
            SetRole(player, club, other, ClubRegister.Member, NotificationCodes.DEMOTE));

    /// <summary>Nobody becomes the owner this way.</summary>
    [Call(ClubsCalls.ChangeRole)]
    ClubsOperationResponse ChangeRole(Caller player, ClubChangeRoleRequest request) =>
        To(player, request.clubId, request.userId, PermissionType.changeRole, (club, other) =>
            request.newRoleId is ClubRegister.Coleader or ClubRegister.Member
                ? SetRole(player, club, other, request.newRoleId, NotificationCodes.CHANGE_ROLE)
                : NOT_HAVE_PERMISSIONS);

    [Call(ClubsCalls.Kick)]
    ClubsOperationResponse Kick(Caller player, ClubKickRequest request) =>
        To(player, request.clubId, request.userId, PermissionType.kick, (club, other) => PutOut(player, club, other));

    /// <summary>Until it is lifted the player can't come back.</summary>
    [Call(ClubsCalls.Ban)]
    ClubsOperationResponse Ban(Caller player, ClubBanRequest request) =>
        To(player, request.clubId, request.userId, PermissionType.ban, (club, other) =>
        {
            PutOut(player, club, other);
            Server.Database.Execute($"insert into club_bans values({club.Id}, {other.Id}) on conflict do nothing");
            other.Tell(NotificationCodes.BAN, ClubDesk.News(club, player, other), player);
            return 0;
        });

    [Call(ClubsCalls.UnBan)]
    ClubsOperationResponse LiftBan(Caller player, ClubUnBanRequest request)
    {
        if (player.Club() is not { } club)
            return ClubsOperationResponse.Refused(NOT_HAVE_CLUB);
        if ((request.clubId.Length > 0 && request.clubId != club.Id)
            || !Clubs.RoleOf(Clubs.MembershipOf(player.Id)!.Role).Allows(PermissionType.unban))
            return ClubsOperationResponse.Refused(NOT_HAVE_PERMISSIONS);
        Server.Database.Execute($"delete from club_bans where club = {club.Id} and account = {request.userId}");
        return Desk.Done(club, player);
    }

    /// <summary>Does something to a club mate if the player may.</summary>
    /// <param name="act">Answers why not before it changes anything, or 0.</param>
    ClubsOperationResponse To(Caller player, string clubId, string otherId, PermissionType permission, Func<ClubState, Caller, int> act)
    {
        if (player.Club() is not { } club)
            return ClubsOperationResponse.Refused(NOT_HAVE_CLUB);
        var members = Clubs.MembersOf(club.Id);
        var (own, other) = (members.Find(member => member.Account == player.Id)!, members.Find(member => member.Account == otherId));
        if (clubId.Length > 0 && clubId != club.Id)
            return ClubsOperationResponse.Refused(NOT_HAVE_PERMISSIONS);
        if (other is null)
            return ClubsOperationResponse.Refused(GENERIC);
        if (!Clubs.RoleOf(own.Role).Allows(permission, Clubs.RoleOf(other.Role)))
            return ClubsOperationResponse.Refused(NOT_HAVE_PERMISSIONS);
        if (!Desk.MayChange(player))
            return ClubsOperationResponse.Refused(GENERIC);
        return act(club, Server.Player(other.Account)) is var problem and not 0
            ? ClubsOperationResponse.Refused(problem)
            : Desk.Done(club, player);
    }

    int SetRole(Caller player, ClubState club, Caller other, string role, int code)
    {
        var members = Clubs.MembersOf(club.Id);
        if (members.Exists(member => member.Account == other.Id && member.Role == role))
            return 0;
        if (members.Count(member => member.Role == role) >= Clubs.RoleOf(role).maxNum)
            return MAX_ROLE;
        Clubs.SetRole(other, role);
        other.Tell(code, ClubDesk.News(club, player, other), player);
        Clubs.Write(club,
            role == ClubRegister.Coleader ? SystemMessageChatType.CLUB_PROMOTION : SystemMessageChatType.CLUB_DEMOTION, player, other);
        return 0;
    }

    /// <summary>The line about it is the last that the player reads in the club's chat.</summary>
    int PutOut(Caller player, ClubState club, Caller other)
    {
        Clubs.Write(club, SystemMessageChatType.CLUB_KICK, player, other);
        Clubs.Remove(other, club);
        other.Tell(NotificationCodes.KICK, ClubDesk.News(club, player, other), player);
        return 0;
    }
}
