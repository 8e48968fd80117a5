using Harbinet.Club;
using Harbinet.Sorvel.Chat;
using Harbinet.Sorvel.Clubs;
using static Harbinet.Sorvel.Clubs.ClubsConstants.SystemMessageChatType;

namespace Harbinet.Social;

/// <summary>How messages are told apart, filtered and worded.</summary>
public static class ChatMessageUtils
{
    public const string oldEmojiPattern = EmojiPrefix.Classic;
    public const string newEmojiPattern = EmojiPrefix.Animated;
    public const string INGREDIENT_DONATION_TYPE = "IngredientsDonation";

    /// <summary>The notices of a club that its chat lists: share, join, join request, promotion, change of the owner.</summary>
    public static readonly int[] clubNotificationsCode = [150, 160, 154, 155, 158];

    static readonly Dictionary<ClubsConstants.SystemMessageChatType, string> localizations = new()
    {
        [CLUB_CREATE] = "CHAT_CLUB_CREATED",
        [CLUB_OWNER] = "CHAT_CLUB_OWNER",
        [CLUB_JOIN_ACCEPT] = "CHAT_CLUB_JOINED",
        [CLUB_JOIN_REFUSE] = "CHAT_CLUB_JOIN_REJECTED",
        [CLUB_PROMOTION] = "CHAT_CLUB_PROMOTED_COLEADER",
        [CLUB_DEMOTION] = "CHAT_CLUB_DEMOTED_COLEADER",
        [CLUB_LEAVE] = "CHAT_CLUB_LEFT",
        [CLUB_KICK] = "CHAT_CLUB_OUST",
    };

    /// <summary>The kinds of messages that a club's chat can be narrowed to.</summary>
    [Flags]
    public enum ClubChatMessageType
    {
        None = 1,
        Message = 2,
        Date = 4,
        Request = 8,
        Notification = 16,
        Challenge = 32,
        PassPurchased = 64,
        FireEventExtended = 128,
    }

    /// <summary>What a toggle of the filter stands for.</summary>
    public readonly record struct ToggleFilter(ClubChatMessageType type, PhraseLocalizationRichTextUI localization, Toggle toggle);

    /// <summary>Under which what is known of the chat with a friend is kept on the device.</summary>
    public static string ChatKey(string friendId) => $"1to1_{ServiceLocator.UserId}_{friendId}";

    public static bool IsChatMessageTextual(ChatMessage message) =>
        message.messageType is nameof(MessageType.textual) or nameof(MessageType.emoji) or nameof(MessageType.new_emoji);

    /// <summary>Quotation marks that some keyboards put in an apostrophe's place.</summary>
    public static string SanitizeMessage(string text) => text.Replace('\u00B4', '\'').Replace('\u02CB', '\'').Replace('\u2018', '\'');

    public static ZivazoChatMessage ProcessChatMessage(ChatMessage message, bool shown) => message.messageType switch
    {
        nameof(MessageType.special) => new ClubChatSpecialMessage(message, shown),
        nameof(MessageType.ClubSystemMessage) => new ClubChatSystemMessage(message, shown),
        _ => new ZivazoChatMessage(message, shown),
    };

    /// <summary>Null for a number that names no type. Any other unknown text counts as the club's own words.</summary>
    public static MessageType? TypeOf(ChatMessage message) =>
        !Enum.TryParse<MessageType>(message.messageType, out var type) ? MessageType.ClubSystemMessage : Enum.IsDefined(type) ? type : null;

    public static ClubChatMessageType GetClubChatMessageTypeEnum(ChatMessage message) => TypeOf(message) switch
    {
        MessageType.ClubSystemMessage => ClubChatMessageType.Notification,
        MessageType.textual or MessageType.emoji or MessageType.new_emoji => ClubChatMessageType.Message,
        MessageType.date => ClubChatMessageType.Date,
        MessageType.special => SpecialContentOf(message).subtype switch
        {
            ChatSpecialMessageContent.PassPurchase => ClubChatMessageType.PassPurchased,
            ChatSpecialMessageContent.EventExtension => ClubChatMessageType.FireEventExtended,
            ChatSpecialMessageContent.IngredientRequest => ClubChatMessageType.Request,
            _ => ClubChatMessageType.None,
        },
        _ => ClubChatMessageType.None,
    };

    public static bool IsMessageTypeFiltered(ChatMessage message, ClubChatMessageType filter) =>
        (GetClubChatMessageTypeEnum(message) & ~filter) == 0;

    /// <summary>A request for an ingredient shows until it is filled, and afterwards only to whoever has made it.</summary>
    /// <param name="requests">Those that the club still knows.</param>
    public static bool IsClubMessageAllowed(ChatMessage message, IReadOnlyList<IngredientRequest>? requests) => TypeOf(message) switch
    {
        MessageType.ClubSystemMessage => SystemMessageOf(message).Subtype is CLUB_JOIN_ACCEPT or CLUB_JOIN_REFUSE
            or CLUB_PROMOTION or CLUB_DEMOTION or CLUB_LEAVE or CLUB_KICK or CLUB_JOIN_REQUEST_DELETED,
        MessageType.special when SpecialContentOf(message) is { subtype: ChatSpecialMessageContent.IngredientRequest } asked =>
            requests?.FirstOrDefault(request => request.id == asked.donationId) is { } known
            && (known.qty < known.req_qty || known.user_id == ServiceLocator.UserId),
        _ => true,
    };

    /// <summary>Names are players' words, so nothing in them counts as markup.</summary>
    public static string GetSystemMessageFormat(ClubChatSystemMessage systemMessage)
    {
        if (!localizations.TryGetValue(systemMessage.Subtype, out var key))
            return "";
        var content = systemMessage.systemContent;
        var (sender, target) = (Shown(systemMessage.senderName), Shown(content.toUsername));
        return systemMessage.Subtype switch
        {
            CLUB_JOIN_ACCEPT => key.GetLocalization(systemMessage.senderId == content.toUserId ? sender : target),
            CLUB_JOIN_REFUSE or CLUB_PROMOTION or CLUB_DEMOTION or CLUB_KICK => key.GetLocalization(sender, target),
            _ => key.GetLocalization(sender),
        };

        static string Shown(string name) => RuzuraDeze.FormatUserName(name).EscapeMarkup();
    }

    static ClubChatSystemMessage SystemMessageOf(ChatMessage message) => message as ClubChatSystemMessage ?? new(message, shown: true);

    static ChatSpecialMessageContent SpecialContentOf(ChatMessage message) =>
        (message as ClubChatSpecialMessage)?.specialContent ?? message.GetContent<ChatSpecialMessageContent>();
}
