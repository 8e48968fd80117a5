namespace Harbinet.Sorvel.Donations;

/// <summary>What players ask of each other and give. A refusal is an answer like others.</summary>
public interface ISorvelDonations
{
    event Action? DonationsInitialized;

    /// <summary>A donation was opened for the player, or got a gift.</summary>
    event Action<DonationNotificationData>? OnDonationsDirectReceived;

    /// <summary>Ends when the service hears news for the first time.</summary>
    Task Initialized { get; }

    Task<DonationsOperationResponse> CreateDonation(string donationType, DonationCreationDataRequest? data = null);
    Task<DonationsOperationResponse> Donate(string donationType, string donationId);
    Task<DonationsOperationResponse> Redeem(string donationType, string donationId);
    Task<DonationsOperationResponse> Reject(string donationType, string donationId);
    Task<DonationsOperationResponse> ResetCooldown(string donationType, bool isSendCooldown);

    /// <summary>Nothing for one that isn't there any more.</summary>
    Task<DonationData?> GetInfo(string donationType, string donationId);

    Task<DonationData[]> GetInfos(DonationGetDonationInfoRequest[] donations);
    Task<DonationData?> GetInfoFromNotification(DonationNotificationData notification);
    Task<DonationData[]> GetInfosFromNotification(List<DonationNotificationData> notifications);
    Task<DonationsStatusData> GetStatus();
    Task<DonationUserCooldown[]> GetUserCooldowns();

    /// <summary>The player's own open requests.</summary>
    Task<DonationData[]> GetRequestPending();

    Task<DonationData[]> GetRequestPendingOfType(string donationType);

    /// <summary>The donations of which the server still keeps the news.</summary>
    Task<DonationData[]> GetDirectPending();

    Task<DonationData[]> GetDirectPendingOfType(string donationType);
    Task DeleteDirectPending(DonationData donation);
    Task DeleteDirectsPending(DonationData[] donations);
}
