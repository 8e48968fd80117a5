namespace Harbinet.Tools;

/// <summary>
/// Two real windows share a club: one founds it and lets the other in, who writes, gets an ingredient, rises, falls, takes the club over
/// and throws the founder out. The founder's game is killed in founding and in giving. Each change must show in the other window by itself.
/// </summary>
sealed class ClubsProof(string? pictures) : PeopleProof(pictures)
{
    protected override void Play()
    {
        Arrive();
        Found();
        Join();
        Share();
        Rule();
    }

    /// <summary>A private club. The founder's game is killed while it waits for the answer.</summary>
    void Found()
    {
        Tell(Ann, "press club", "ClubPanel");
        Tell(Ann, "press found a club", "CreateClubPopup");
        Tell(Ann, "write club name=<b>Lantern</b> {0}");
        Tell(Ann, "write club description=Cards by candlelight");
        Tell(Ann, "press right of who may join");
        Say("Ann designs a club.", "founding");
        windows[Ann]!.StandardInput.WriteLine("press save club");
        Thread.Sleep(TimeSpan.FromMilliseconds(300));
        CutOff(Ann);
        Open(Ann);
        WaitFor("ready", 3);
        Tell(Ann, "home", "tokens=10 club=<b>Lantern</b> {0}:owner:1");
        Tell(Ann, "press club", "ClubPanel");
        Say("Her game was killed while it asked; the club is there, and was paid once.", "founded");
    }

    void Join()
    {
        Tell(Ben, "press club", "ClubPanel");
        Tell(Ben, "write club search=lantern");
        Tell(Ben, "press search clubs");
        Tell(Ben, "press <b>Lantern</b> {0}", "ClubInfoPopup");
        Tell(Ben, "press ask club");
        Tell(Ann, "open news");
        Say("Ben asks to join; Ann hears of it.", "asked-to-join");
        Tell(Ann, "press accept", "owner:2");
        Tell(Ben, "look", "club=<b>Lantern</b> {0}:member:2");
        Say("Both are in the club.", "joined");
    }

    void Share()
    {
        Tell(Ben, "home", "HomePanel");
        Tell(Ben, "press club", "ClubPanel");
        Tell(Ann, "home", "HomePanel");
        Tell(Ann, "press club", "ClubPanel");
        Tell(Ben, "write message=Good evening, <i>all</i>", "talk=Good evening, <i>all</i>");
        Tell(Ann, "look", "talk=Good evening, <i>all</i>");
        Tell(Ben, "press ask", "FoodRequestPopup");
        Tell(Ben, "scroll ingredients");
        Tell(Ben, "press cheese");
        Tell(Ben, "press ask the club", "ClubPanel");
        Say("Ben asks for cheese.", "cheese");
        windows[Ann]!.StandardInput.WriteLine("press give");
        Thread.Sleep(TimeSpan.FromMilliseconds(300));
        CutOff(Ann);
        Tell(Ben, "look", "cheese=6");
        Open(Ann);
        WaitFor("ready", 4);
        Tell(Ann, "home", "cheese=4");
        Say("Ann gives him some. Her game was killed meanwhile, and one piece has moved.", "given");
    }

    void Rule()
    {
        Tell(Ann, "press club", "ClubPanel");
        Tell(Ann, "press my club", "ClubInfoPopup");
        Tell(Ann, "press Benedict");
        Tell(Ann, "press club_info_upgrade_member_title");
        Tell(Ben, "look", ":coleader:2");
        Tell(Ann, "press Benedict");
        Tell(Ann, "press club_info_downgrade_member_title");
        Tell(Ben, "look", ":member:2");
        Say("Ben was promoted, and demoted again.", "demoted");
        Tell(Ann, "press leave club", "ChangeClubOwnershipPopup");
        Tell(Ann, "press choose");
        Tell(Ann, "look", "club=:");
        Tell(Ben, "look", ":owner:1");
        Say("Ann handed the club over and left.", "left");

        Tell(Ann, "press <b>Lantern</b> {0}", "ClubInfoPopup");
        Tell(Ann, "press ask club");
        Tell(Ben, "open news");
        Tell(Ben, "press accept", ":owner:2");
        Tell(Ann, "home", ":member:2");
        Tell(Ann, "press club", "ClubPanel");
        Tell(Ben, "press my club", "ClubInfoPopup");
        Tell(Ben, "press Annabel");
        Tell(Ben, "press club_oust_member", "GenericPopup");
        Tell(Ben, "press positive", ":owner:1");
        Tell(Ann, "look", "club=:");
        Say("She came back, and was thrown out while she looked at the chat.", "thrown-out");
    }
}
