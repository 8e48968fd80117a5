using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Foundation;
using Harbinet.Sorvel.Chat;
using Harbinet.Sorvel.Donations;

namespace Harbinet.Club;

// Requests for ingredients.
public sealed partial class ClubManager
{
    const string CooldownOfAsking = "IngredientsDonation_CooldownReceiving";

    /// <summary>After each gift to somebody in the club, with the club's requests.</summary>
    public Action<List<IngredientRequest>>? OnDonationReceived;

    DateTime nextIngredientRequestDate;
    SocketFollower? gifts;

    /// <summary>In UTC.</summary>
    public DateTime NextIngredientRequestDate { get => nextIngredientRequestDate; set => nextIngredientRequestDate = value; }

    public bool CanRequestIngredient => ServiceLocator.NowProvider.UtcNow > nextIngredientRequestDate;

    public TimeSpan MissingTimeToNextRequest => nextIngredientRequestDate - ServiceLocator.NowProvider.UtcNow;

    static ISorvelClient Client => Services.Get<ISorvelClient>();

    /// <returns>The answer of the chat, which shows the request by now; nothing after a refusal.</returns>
    public async Task<ChatSendMessageResponse?> RequestIngredient(string ingID)
    {
        var answer = await Client.RpcAsync<GetIngredientDonationRequest, DonationsOperationResponse>("Club_IngredientRequest", new(ingID));
        if (!answer.operationCompleted)
        {
            // The answer to an earlier request may have been lost.
            await LoadCooldowns();
            return null;
        }

        clubData?.FillIngredientRequest(answer.donationData);
        var me = ServiceLocator.RuzuraDeze!;
        var line = await ServiceLocator.Chat.SendClubMessage(clubData?.id ?? "", nameof(MessageType.special), new ChatSpecialMessageContent
        {
            subtype = ChatSpecialMessageContent.IngredientRequest, donationId = answer.donationData?.id ?? "",
            who_id = me.UserId, who_name = me.Username,
        }, me.Username);
        if (!line.success)
            return null;
        Send(DonationRequest.GetWith(ingID, "club"));
        Send(ClubSendmessage.GetWith($"ingredient_request_{ingID}", clubData?.id ?? ""));
        return line;
    }

    /// <param name="callback">Only after a gift.</param>
    /// <param name="onError">Also when the server refuses; the request is up to date by then.</param>
    public void DonateIngredient(
        string donationId, string ingredientId, string userId, Action<DonationData?>? callback, Action<Exception>? onError) =>
        Donate(donationId, ingredientId, userId, callback, onError).Forget();

    public void ClientOnSessionChanged(Session? session)
    {
        if (gifts is not null || string.IsNullOrEmpty(session?.UserId))
            return;
        gifts = new(Client, socket => socket.ReceivedNotification += ReceivedNotification,
            socket => socket.ReceivedNotification -= ReceivedNotification, CatchUp);
        gifts.InitializeNotificationListener().Forget();
    }

    async Task Donate(string donationId, string ingredientId, string userId, Action<DonationData?>? callback, Action<Exception>? onError)
    {
        Club_DonateIngredientEventDataOutput answer;
        try
        {
            answer = await ServerEventHandler.CallEventAsync<Club_DonateIngredientEventDataInput, Club_DonateIngredientEventDataOutput>(
                new() { DonationId = donationId });
        }
        catch (Exception error)
        {
            onError?.Invoke(error);
            return;
        }

        if (answer.DonationData is { } donation)
            clubData?.FillIngredientRequest(donation);
        else
            clubData?.ForgetIngredientRequest(donationId);
        if (!answer.OperationCompleted)
        {
            onError?.Invoke(new InvalidOperationException($"The gift was refused: {answer.ErrorMessage}"));
            return;
        }

        ServiceLocator.Analytics.SendEvent(DonationDonate.GetWith(ingredientId, userId), Feature.Club, answer.TransactionDelta);
        callback?.Invoke(answer.DonationData);
    }

    async Task LoadCooldowns()
    {
        var cooldowns = await Services.Get<ISorvelDonations>().GetUserCooldowns();
        nextIngredientRequestDate = Array.Find(cooldowns, static cooldown => cooldown.cooldownId == CooldownOfAsking)?.EndTime
            ?? DateTime.MinValue;
    }

    void ReceivedNotification(SorvelNotification notification)
    {
        if (notification.Code != DonationsConstants.NotificationCodes.DIRECT_DONATION
            || notification.Content.Length == 0 || clubData is not { } club
            || RecordJson.Read<DonationGetDonationInfoResponse>(notification.Content).donation is not { } donation)
            return;
        club.FillIngredientRequest(donation);
        OnDonationReceived?.Invoke(club.ingredient_requests!);
    }
}
