using Harbinet.Server.Events;
using Harbinet.Server.Social;
using Harbinet.Sorvel.Chat;

namespace Harbinet.Server.Clubs;

/// <summary>What a member does for the whole club, as lines in its chat.</summary>
public sealed class ClubLines : Feature
{
    /// <summary>Nothing for a player without a club.</summary>
    /// <param name="subtype">One of the names in <see cref="ChatSpecialMessageContent"/>.</param>
    /// <returns>The line's id.</returns>
    public string? Write(Caller player, string subtype, string donationId = "") => player.Club() is not { } club ? null
        : Server.Feature<Channels>().Write(Channels.GroupOf(club.Id), player, new
        {
            messageType = nameof(MessageType.special),
            content = RecordJson.Write(
                new ChatSpecialMessageContent { subtype = subtype, donationId = donationId, who_id = player.Id, who_name = player.Name }),
        }).messageId;

    protected internal override void SetUp(Setup setup) =>
        setup.On<ShortEventExtended>(extended => Write(extended.Player, ChatSpecialMessageContent.EventExtension));
}
