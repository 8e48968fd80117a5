namespace Harbinet.Tools;

/// <summary>
/// Two real windows with empty profiles: they find each other by name, become friends, write, come and go. Both, and the server,
/// are killed in between.
/// </summary>
sealed class FriendsProof(string? pictures) : PeopleProof(pictures)
{
    protected override void Play()
    {
        Arrive();
        Meet();
        Write();
        ComeBack();
    }

    void Meet()
    {
        Tell(Ann, "press friends", "FriendsPanel");
        Tell(Ann, "open find");
        Tell(Ann, "write player name=bened");
        Tell(Ann, "press Benedict");
        Tell(Ann, "press add", "GenericPopup");
        Tell(Ann, "press positive", "FriendsPanel");
        Tell(Ben, "look", "requests=1");
        Say("Ben hears of the request.", "asked");
        Tell(Ben, "press friends", "FriendsPanel");
        Tell(Ben, "open requests");
        Tell(Ben, "press accept", "friends=Annabel:Ready");
        Tell(Ann, "open friends list", "friends=Benedict:Ready");
        Say("They are friends, and see each other.", "friends");
    }

    void Write()
    {
        Tell(Ann, "press Benedict");
        Tell(Ann, "press write", "FriendChatPanel");
        Tell(Ann, "write message=<b>Hello</b> {0}!", "chat=<b>Hello</b> {0}!");
        Tell(Ben, "look", "unread=1");
        Tell(Ben, "open friends list");
        Tell(Ben, "press messages", "chat=<b>Hello</b> {0}!");
        Tell(Ben, "press open emoji");
        Tell(Ben, "open classic emoji");
        Tell(Ben, "press classic-heart");
        Tell(Ben, "press open emoji");
        Tell(Ben, "press sun_200");
        Tell(Ann, "look", "chat=<b>Hello</b> {0}!|3m0j1:❤|n3w_3m0t3:sun_200");
        Say("Text and both kinds of emoji arrive.", "written");
    }

    void ComeBack()
    {
        CutOff(Ben);
        Tell(Ann, "look", "friends=Benedict:Offline");
        foreach (var text in (string[])["one", "two", "three"])
            Tell(Ann, $"write message={text}", $"|{text}");
        server.Kill();
        Thread.Sleep(TimeSpan.FromSeconds(1));
        server.Start();
        Open(Ben);
        WaitFor("ready", 3);
        Tell(Ben, "look", "unread=3");
        Say("Ben comes back to three messages, though the server was killed.", "unread");
        Tell(Ann, "look", "friends=Benedict:Ready");
        Tell(Ben, "home", "HomePanel");
        Tell(Ben, "press friends", "FriendsPanel");
        Tell(Ben, "press messages", "|one|two|three");
        Tell(Ben, "press delete chat", "GenericPopup");
        Tell(Ben, "press positive");
        Tell(Ben, "look", "chat=", isEnd: true);
        Tell(Ann, "write message=four", "|one|two|three|four");
        Tell(Ben, "look", "chat=four", isEnd: true);
        Say("Ben has deleted the chat; Ann keeps it, and both hear what follows.", "deleted");
    }
}
