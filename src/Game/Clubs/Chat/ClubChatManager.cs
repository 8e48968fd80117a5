using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Protocol;
using Harbinet.Social;
using Harbinet.Sorvel.Chat;
using Harbinet.Sorvel.Clubs;
using Harbinet.Sorvel.Donations;
using static Harbinet.Social.ChatMessageUtils;
using static Harbinet.Sorvel.Clubs.ClubsConstants.SystemMessageChatType;

namespace Harbinet.Club;

/// <summary>Keeps the messages of the club's chat, and the news of clubs that wait for the player. It lasts as long as the game.</summary>
public sealed partial class ClubChatManager : ChatManager
{
    const int MostShown = 60;

    ISorvelClubs? heard;
    string shownClub = "";

    public ClubReloadEvent reloadEvent => ServiceLocator.ClubReloadEvent;

    /// <summary>What the chat shows; nothing before its foot has set a filter.</summary>
    public ClubChatMessageType FilterType { get; private set; }

    static ClubManager ClubManager => ServiceLocator.ClubManager;

    static ZivazoClubData? MyClubData => ClubManager.clubData;

    /// <summary>The club itself has been loaded by now.</summary>
    public override Task Init() => LoadClubNotifications();

    public override void SubscribeToSorvelChatEvents() => Subscribe().Forget();

    public override void UnsubscribeToSorvelChatEvents()
    {
        if (heard is not null)
        {
            heard.OnClubAccepted -= OnNotificationReceived;
            heard.OnClubChangeOwner -= OnNotificationReceived;
            heard.OnClubJoinRequest -= OnNotificationReceived;
            heard.OnClubShareReceived -= OnNotificationReceived;
            heard.OnClubJoin -= OnNotificationReceived;
            heard = null;
        }

        if (Services.GetIfExists<ISorvelChat>() is { } chat)
            chat.ClubNewMessage -= OnMessageReceived;
        if (Services.GetIfExists<ISorvelClient>() is { } client)
            client.SessionChanged -= ClubManager.ClientOnSessionChanged;
    }

    public override async Task SubscribeToChat()
    {
        // The window can be looked at before the game has started.
        if (Services.GetIfExists<ISorvelChat>() is not { } chat || !ClubManager.IsMyClubExistent)
            return;
        await chat.Initialized;
        if (MyClubData is { } club)
            await chat.JoinClubChat(club.id, persistence: false, hidden: false);
    }

    public override async Task GetAllChatMessages(string channelId)
    {
        if (shownClub != channelId)
            (shownClub, chatMessages) = (channelId, []);
        await ServiceLocator.Chat.JoinClubChat(channelId, persistence: false, hidden: false);
        var page = await ServiceLocator.Chat.GetClubMessages(channelId, MostShown, forward: false, cursor: null);
        if (page.messages.Count == 0 || shownClub != channelId)
            return;
        // Requests that are over have left the page, and may still be held here.
        await RequestAndFillClubIngredientRequests(FilterIngredientRequestMessages([.. page.messages, .. chatMessages]));
        var known = page.messages.Select(static message => message.messageId).ToHashSet();
        var last = page.messages.Max(static message => message.GetCreateTime);
        // What came live after the page was written isn't on it.
        var later = chatMessages.Where(message => message.GetCreateTime > last && !known.Contains(message.messageId)).ToArray();
        chatMessages = [.. page.messages.Select(static message => ProcessChatMessage(message, shown: true))
            .OrderBy(static message => message.GetCreateTime), .. later];
        SetChatMessages(channelId);
    }

    /// <summary>Loads what was written while the line was down.</summary>
    public async Task CatchUp()
    {
        await ReloadNotifications();
        if (shownClub.Length == 0)
            return;
        try
        {
            await GetAllChatMessages(shownClub);
        }
        catch (RpcException refused) when (refused.StatusCode == CallFailure.Forbidden)
        {
            // The player isn't in that club any more; the news of it is on its way.
            return;
        }

        reloadEvent.RaiseEvent(ClubReloadEvent.Type.ClubChatReceived);
    }

    public override void OnMessageReceived(string channelId, ChatMessage message)
    {
        if (MyClubData is { } club && club.id == channelId)
            Take(channelId, message).Forget();
    }

    public override void SetChatMessages(string channelId) => ChatMessages = AddChatDates(
        chatMessages.FindAll(message =>
            IsClubMessageAllowed(message, MyClubData?.ingredient_requests) && IsMessageTypeFiltered(message, FilterType)));

    public void SetFilter(ClubChatMessageType type)
    {
        FilterType = type;
        SetChatMessages(MyClubData?.id ?? "");
    }

    public override void SendChatAnalytics(string channelId, MessageType messageType, string? other)
    {
        if (MyClubData is not null)
            ServiceLocator.Analytics.SendEvent(
                ClubSendmessage.GetWith(messageType == MessageType.textual ? "textual" : $"{messageType}_{other}", channelId),
                Feature.Club);
    }

    public override Task<ChatSendMessageResponse> SendChatMessage(string channelId, string message, MessageType messageType)
    {
        SendChatAnalytics(channelId, messageType, message);
        ChatMessageContent content = messageType == MessageType.emoji
            ? new ChatEmojiMessage { emojiId = int.Parse(message, System.Globalization.CultureInfo.InvariantCulture) }
            : new ChatTextMessage { message = SanitizeMessage(message) };
        return ServiceLocator.Chat.SendClubMessage(channelId, messageType.ToString(), content, User?.Username);
    }

    /// <summary>Asks how the requests stand. Those that aren't there any more go.</summary>
    public static async Task RequestAndFillClubIngredientRequests(List<DonationGetDonationInfoRequest> donationList)
    {
        if (donationList.Count == 0)
            return;
        var donations = await Services.Get<ISorvelDonations>().GetInfos([.. donationList]);
        foreach (var asked in donationList.Where(asked => !Array.Exists(donations, donation => donation.id == asked.donationId)))
            MyClubData?.ForgetIngredientRequest(asked.donationId);
        MyClubData?.FillIngredientRequests(donations);
    }

    public static List<DonationGetDonationInfoRequest> FilterIngredientRequestMessages(List<ChatMessage> clubMessages) =>
    [
        .. clubMessages.Where(static message => message.messageType == nameof(MessageType.special))
            .Select(static message => message.GetContent<ChatSpecialMessageContent>())
            .Where(static content => content.subtype == ChatSpecialMessageContent.IngredientRequest)
            .Select(static content => new DonationGetDonationInfoRequest(INGREDIENT_DONATION_TYPE, content.donationId)),
    ];

    /// <returns>Whether the chat goes on for the player.</returns>
    public bool CheckPlayerKick(ClubChatSystemMessage systemMessage)
    {
        if (systemMessage.Subtype != CLUB_KICK || systemMessage.systemContent.toUserId != ServiceLocator.UserId)
            return true;
        reloadEvent.RaiseEvent(ClubReloadEvent.Type.ClubStatus);
        return false;
    }

    public async Task CheckPlayerJoinLeave(ClubChatSystemMessage systemMessage)
    {
        if (systemMessage.Subtype
            is not (CLUB_LEAVE or CLUB_JOIN_ACCEPT or CLUB_JOIN_REFUSE or CLUB_KICK or CLUB_PROMOTION or CLUB_DEMOTION or CLUB_OWNER))
            return;
        await ClubManager.Renew();
        reloadEvent.RaiseEvent(ClubReloadEvent.Type.ClubJoinLeave);
        // Another leader may have answered a request that waits here.
        if (Notifications.Exists(static news => news.TypeEnum == ClubNotificationType.JOIN_REQUEST))
            await ReloadNotifications();
    }

    async Task Subscribe()
    {
        UnsubscribeToSorvelChatEvents();
        heard = ServiceLocator.Clubs;
        // The club itself is followed by its manager.
        heard.OnClubAccepted += OnNotificationReceived;
        heard.OnClubChangeOwner += OnNotificationReceived;
        heard.OnClubJoinRequest += OnNotificationReceived;
        heard.OnClubShareReceived += OnNotificationReceived;
        heard.OnClubJoin += OnNotificationReceived;
        ServiceLocator.Chat.ClubNewMessage += OnMessageReceived;
        var client = Services.Get<ISorvelClient>();
        client.SessionChanged += ClubManager.ClientOnSessionChanged;
        ClubManager.ClientOnSessionChanged(client.CurrentSession);
        await SubscribeToChat();
    }

    async Task Take(string channelId, ChatMessage message)
    {
        var shown = ProcessChatMessage(message, shown: false);
        var goesOn = true;
        if (shown is ClubChatSpecialMessage { Subtype: ChatSpecialMessageContent.IngredientRequest } asked)
            MyClubData?.FillIngredientRequest(
                await Services.Get<ISorvelDonations>().GetInfo(INGREDIENT_DONATION_TYPE, asked.specialContent.donationId));
        else if (shown is ClubChatSystemMessage told)
        {
            CheckPlayerJoinLeave(told).Forget();
            goesOn = CheckPlayerKick(told);
        }

        if (shownClub != channelId || chatMessages.Exists(known => known.messageId == message.messageId))
            return;
        chatMessages.Add(shown);
        SetChatMessages(channelId);
        if (goesOn)
            reloadEvent.RaiseEvent(ClubReloadEvent.Type.ClubChatReceived);
    }
}
