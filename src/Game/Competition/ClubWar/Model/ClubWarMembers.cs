using Harbinet.DataModel.Implementation;
using Harbinet.Foundation;

namespace Harbinet.TowerClubWar.Server;

/// <summary>A member of a club at war, as the screens show players.</summary>
public static class ClubWarMembers
{
    extension(TowerClubWarPlayerMetadata member)
    {
        public ExternalIds Social => string.IsNullOrWhiteSpace(member.social) ? new() : RecordJson.Read<ExternalIds>(member.social);
    }

    extension(TowerClubWarLeaderboardData member)
    {
        /// <summary>Made anew each time.</summary>
        public RuzuraDeze User => new()
        {
            UserId = member.id, Grade = member.league, Username = member.name, Division = member.division, SocialNetworks = member.Social,
            MonthlyPassEndDate = member.monthlyPassEndDate,
            ExtraMonthlyPassEndDate = member.extraMonthlyPassEndDate, AvatarId = member.avatarId,
        };
    }
}
