using Harbinet.Foundation;
using static Harbinet.Sorvel.Donations.DonationsCalls;

namespace Harbinet.Sorvel.Donations;

/// <inheritdoc cref="ISorvelDonations"/>
public sealed class DonationsService : ISorvelDonations
{
    const int PageSize = 100, MostPages = 3;

    readonly ISorvelClient _client;
    readonly SocketFollower news;
    string? cacheableCursor;
    List<DonationNotificationData> directPendingCache = [];

    public DonationsService(ISorvelClient client)
    {
        _client = client;
        news = new(client, socket => socket.ReceivedNotification += ReceivedNotification,
            socket => socket.ReceivedNotification -= ReceivedNotification);
        client.SessionChanged += ClientOnSessionChanged;
    }

    /// <summary>Nothing raises it: <see cref="Initialized"/> is what to wait for.</summary>
    public event Action? DonationsInitialized { add { } remove { } }

    public event Action<DonationNotificationData>? OnDonationsDirectReceived;

    public Task Initialized => news.Initialized;

    public Task<DonationsOperationResponse> CreateDonation(string donationType, DonationCreationDataRequest? data = null) =>
        Operate(Create, new DonationCreationRequest { donationType = donationType, data = data ?? new() });

    public Task<DonationsOperationResponse> Donate(string donationType, string donationId) =>
        Operate(DonationsCalls.Donate, new DonationDonateRequest(donationType, donationId));

    public Task<DonationsOperationResponse> Redeem(string donationType, string donationId) =>
        Operate(DonationsCalls.Redeem, new DonationRedeemRequest(donationType, donationId));

    public Task<DonationsOperationResponse> Reject(string donationType, string donationId) =>
        Operate(DonationsCalls.Reject, new DonationRejectRequest(donationType, donationId));

    public Task<DonationsOperationResponse> ResetCooldown(string donationType, bool isSendCooldown) =>
        Operate(DonationsCalls.ResetCooldown, new DonationResetCooldwnRequest(donationType, isSendCooldown));

    public async Task<DonationData?> GetInfo(string donationType, string donationId) =>
        (await _client.RpcAsync<DonationGetDonationInfoRequest, DonationGetDonationInfoResponse>(
            GetDonationInfo, new(donationType, donationId))).donation;

    public async Task<DonationData[]> GetInfos(DonationGetDonationInfoRequest[] donations) =>
        (await _client.RpcAsync<DonationGetDonationsInfoRequest, DonationGetDonationsInfoResponse>(
            GetDonationsInfo, new() { donations = donations })).donations;

    public Task<DonationData?> GetInfoFromNotification(DonationNotificationData notification) =>
        GetInfo(notification.donationType, notification.donationId);

    public Task<DonationData[]> GetInfosFromNotification(List<DonationNotificationData> notifications) =>
        GetInfos([.. notifications.Select(static news => new DonationGetDonationInfoRequest(news.donationType, news.donationId))]);

    public async Task<DonationsStatusData> GetStatus()
    {
        var status = await _client.RpcAsync<object, DonationsGetStatusResponse>(DonationsCalls.GetStatus, new());
        return new() { requestsPending = status.donations, cooldowns = status.cooldowns, directPending = await GetDirectPending() };
    }

    public async Task<DonationUserCooldown[]> GetUserCooldowns() =>
        (await _client.RpcAsync<object, DonationsGetCooldownResponse>(GetCooldowns, new())).cooldowns;

    public async Task<DonationData[]> GetRequestPending() =>
        (await _client.RpcAsync<object, DonationsGetRequestResponse>(DonationsCalls.GetRequestPending, new())).donations;

    public async Task<DonationData[]> GetRequestPendingOfType(string donationType) =>
        Array.FindAll(await GetRequestPending(), donation => donation.type == donationType);

    public async Task<DonationData[]> GetDirectPending()
    {
        var found = new List<DonationNotificationData>();
        for (var page = 0; page < MostPages; page++)
        {
            var listed = await _client.ListNotificationsAsync(PageSize, cacheableCursor);
            foreach (var news in listed.notifications.Where(static news =>
                news.code == DonationsConstants.NotificationCodes.DIRECT_DONATION))
            {
                found.Add(Read(news.content, news.id));
                SaveDirectDonationNotification(found[^1]);
            }

            cacheableCursor = listed.cacheableCursor;
            if (listed.notifications.Length < PageSize)
                break;
        }

        return await GetInfosFromNotification(found);
    }

    public async Task<DonationData[]> GetDirectPendingOfType(string donationType) =>
        Array.FindAll(await GetDirectPending(), donation => donation.type == donationType);

    public Task DeleteDirectPending(DonationData donation) =>
        GetNotificationId(donation) is { Length: > 0 } id ? _client.DeleteNotificationsAsync([id]) : Task.CompletedTask;

    public Task DeleteDirectsPending(DonationData[] donations) =>
        _client.DeleteNotificationsAsync(donations.Select(GetNotificationId).OfType<string>().Where(static id => id.Length > 0));

    public void TearDown()
    {
        _client.SessionChanged -= ClientOnSessionChanged;
        news.TearDown();
    }

    static DonationNotificationData Read(string content, string id)
    {
        var news = RecordJson.Read<DonationNotificationData>(content);
        news.notificationId = id;
        return news;
    }

    Task<DonationsOperationResponse> Operate<T>(string call, T request) => _client.RpcAsync<T, DonationsOperationResponse>(call, request);

    void ClientOnSessionChanged(Session session)
    {
        if (!string.IsNullOrEmpty(session.UserId))
            InvalidateCache();
    }

    void InvalidateCache() => (cacheableCursor, directPendingCache) = (null, []);

    void ReceivedNotification(SorvelNotification notification)
    {
        if (notification.Code != DonationsConstants.NotificationCodes.DIRECT_DONATION)
            return;
        var news = Read(notification.Content, notification.Id);
        SaveDirectDonationNotification(news);
        OnDonationsDirectReceived?.Invoke(news);
    }

    void SaveDirectDonationNotification(DonationNotificationData data)
    {
        if (!directPendingCache.Exists(known => known.donationId == data.donationId && known.donationType == data.donationType))
            directPendingCache.Add(data);
    }

    string? GetNotificationId(DonationData donation) =>
        directPendingCache.Find(known => known.donationId == donation.id && known.donationType == donation.type)?.notificationId;
}

public sealed class SorvelDonationsServiceProvider : LazyScriptableService<ISorvelDonations>
{
    public override void TearDown()
    {
        (instance as DonationsService)?.TearDown();
        base.TearDown();
    }

    protected override ISorvelDonations CreateInstance() => new DonationsService(Services.Get<ISorvelClient>());
}
