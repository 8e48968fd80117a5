using Harbinet.Analytics;
using Harbinet.Analytics.Events;

namespace Harbinet.Club;

// The weekly chest.
public sealed partial class ClubManager
{
    /// <summary>Brings the held club's chest up to date.</summary>
    public async Task LoadChest()
    {
        if (await GetClubChestContribution() is { operationCompleted: true } chest)
            clubData?.FillCurrentClubChest(chest);
    }

    /// <summary>Stores nothing.</summary>
    public Task<ClubChestContributionResponse> GetClubChestContribution() =>
        Services.Get<ISorvelClient>()
            .RpcAsync<ClubChestContributionRequest, ClubChestContributionResponse>(ClubChestContributionRequest.Call, new());

    /// <summary>Opens last week's chest, or this week's when it is full.</summary>
    /// <param name="callback">Gets whether there was one to open, and what was in it.</param>
    public async Task Redeem(Action<bool, ClubChestRedeemResponse?>? callback)
    {
        var answer =
            await ServerEventHandler.CallEventAsync<ClubChestRedeemRequest, ClubChestRedeemResponse>(new(), showBlackOverlay: true);
        if (!answer.operationCompleted)
        {
            callback?.Invoke(false, null);
            return;
        }

        if (answer.contribution is { } contribution)
            clubData?.FillChestContribution(contribution);
        var start = DateTimeUtils.UnixTimestampToDateTimeUTC(answer.clubChestStartDate);
        ServiceLocator.Analytics.SendEvent(
            PrizeRedeem.GetWith(
                FormattableString.Invariant($"clubchest_{answer.clubId}_{start:yyyy-MM-dd}_{answer.clubChestSegment}"), "club_chest"),
            Feature.Club, answer.TransactionDelta);
        callback?.Invoke(true, answer);
    }
}
