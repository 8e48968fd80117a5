using Harbinet.CloudOps;
using Harbinet.Engine;
using Zivazo.FriendChat.Data;

namespace Harbinet.Tests.Social;

public sealed class ConversationStoreTests
{
    static readonly DateTime Noon = new(2027, 3, 10, 12, 0, 0, DateTimeKind.Utc);

    static Message Said(string content, double seconds) =>
        new() { from = "ben", to = "me", content = content, dateTime = Noon.AddSeconds(seconds).ToString("O") };

    [Fact]
    public void ConversationsOutlastARestartWithTheirNewestMessages()
    {
        Preferences.UseMemory();
        var store = new ChatDataProcessor("me", saveLimit: 3, minDate: Noon);
        var chat = store.GetConversation("ben");
        Assert.Equal(
            [true, false, true], [chat.Add(Said("hi", 1), read: true), chat.Add(Said("hi", 1.5), false), chat.Add(Said("hi", 2.5), false)]);
        chat.Add(Said("old", -10), read: false);
        for (var i = 9; i > 3; i--)
            chat.Add(Said($"{i}", i), read: false);
        store.SaveConversations();

        var restarted = new ChatDataProcessor("me", 3, Noon);
        restarted.LoadConversations(["ben", "ann"]);
        Assert.Equal(["7", "8", "9"], restarted.GetConversation("ben").messages.Select(static message => message.content));
        Assert.Equal((2, 3, 0), (restarted.CountConversations(), restarted.UnreadCount(), restarted.UnreadCount("ann")));
        Assert.Equal(Noon.AddSeconds(9), restarted.GetConversation("ben").GetLastDate("me"));

        restarted.GetConversation("ben").DeleteAll("me");
        Assert.True(restarted.GetConversation("ben").GetLastDate("me") > DateTime.UtcNow.AddMinutes(-1));
        Preferences.SetString("chat_me_ann", "{broken");
        Assert.Empty(new ChatDataProcessor("me", 3, Noon).LoadConversation("ann").messages);
        Assert.Equal("", Preferences.GetString("chat_me_ann"));
    }
}
