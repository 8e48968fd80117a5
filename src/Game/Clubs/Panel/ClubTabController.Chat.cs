using Harbinet.Protocol;
using Harbinet.Social;

namespace Harbinet.Club;

// The chat of the player's club.
public sealed partial class ClubTabController
{
    string clubOfChat = "", loadedChat = "";

    static ClubChatManager Chats => ServiceLocator.ClubChatManager;

    ChatRecyclerScroller ChatList => withClubContainer.GetComponentInChildren<ChatRecyclerScroller>(includeInactive: true)!;

    /// <summary>Follows each reload of the club, once the tab has turned to the player's club or to those that can be joined.</summary>
    void ShowClub()
    {
        GetComponentInParent<ClubPlate>(includeInactive: true)
            ?.GetComponentInChildren<ChestClubController>(includeInactive: true)?.Initialize();
        if (Clubs.clubData is not { } club)
            clubOfChat = "";
        else if (clubOfChat != club.id)
            OpenChat(clubOfChat = club.id).Forget();
        else
            ChatList.AddRuntimeMessage();
        ShowWhetherEmpty();
    }

    void FollowChat(ClubReloadEvent.Type type)
    {
        if (clubOfChat == "")
            return;
        if (type == ClubReloadEvent.Type.ClubChatReceived)
            ChatList.AddRuntimeMessage();
        else if (type == ClubReloadEvent.Type.FilterChanged)
            ChatList.ReloadScroll(scrollToLast: true);
        else if (type is ClubReloadEvent.Type.DonationDone or ClubReloadEvent.Type.DonationFulfilled)
        {
            Chats.SetChatMessages(clubOfChat);
            ChatList.ReloadScroll(scrollToLast: type == ClubReloadEvent.Type.DonationDone);
        }

        ShowWhetherEmpty();
    }

    async Task OpenChat(string clubId)
    {
        try
        {
            var loading = Chats.GetAllChatMessages(clubId);
            // By now the manager holds what it knows of this club.
            Chats.SetChatMessages(clubId);
            ChatList.SetupScroll(Chats, scrollToLast: true, isClub: true);
            await loading;
        }
        catch (RpcException refused) when (refused.StatusCode == CallFailure.Forbidden)
        {
            // The player has just left this club, or was removed from it.
            return;
        }
        catch when (clubOfChat == clubId)
        {
            // The next reload of the club tries again.
            clubOfChat = "";
            throw;
        }

        if (!this.IsPresent() || clubOfChat != clubId)
            return;
        loadedChat = clubId;
        ChatList.AddRuntimeMessage();
        ShowWhetherEmpty();
    }

    /// <summary>Messages that are still on their way, or that the filter keeps back, have been written all the same.</summary>
    void ShowWhetherEmpty()
    {
        var isEmpty = loadedChat == clubOfChat && Chats.ChatMessages is { Count: 0 };
        var letsMessagesThrough = Chats.FilterType.HasFlag(ChatMessageUtils.ClubChatMessageType.Message);
        withClubContainer.Find(ClubChatPage.EmptyNotice)?.SetActive(isEmpty && letsMessagesThrough);
        withClubContainer.Find(ClubChatPage.FilterNotice)?.SetActive(isEmpty && !letsMessagesThrough);
    }
}
