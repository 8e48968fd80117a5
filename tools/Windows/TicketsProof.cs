namespace Harbinet.Tools;

/// <summary>
/// Ten matches in a row in a real window. Each brings a piece of a scratch ticket; the tenth completes it, and it is scratched.
/// </summary>
sealed class TicketsProof(string? pictures) : PeopleProof(pictures, people: 1)
{
    const int Matches = 10;
    const string Table = "ZIVAZO_1";

    protected override void Play()
    {
        Arrive();
        Tell(Ann, "look", "tickets=0 pieces=0");
        for (var match = 1; match <= Matches; match++)
        {
            var isLast = match == Matches;
            Tell(Ann, $"match {Table}", isLast ? "tickets=1 pieces=0" : $"tickets=0 pieces={match}", within: TimeSpan.FromMinutes(5));
            Tell(Ann, "look", $"|{match} / {Matches}");
            Say($"Match {match}: the bar shows {match} of {Matches}.", $"match-{match:00}");
            Tell(Ann, "leave");
            Tell(Ann, "home", "HomePanel");
        }

        Tell(Ann, "press castle", "FunPanel");
        Tell(Ann, "press tickets", "TicketsPanel");
        Say("The ticket lies in the castle.", "tickets");
        Tell(Ann, "scratch", "tickets=0 pieces=0");
        Say("It is scratched, and shows its prize.", "scratched");
    }
}
