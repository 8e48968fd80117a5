using Harbinet.Foundation;
using Harbinet.Protocol;
using Harbinet.Protocol.Matches;

namespace Harbinet.Robots;

/// <summary>The way to a match with a friend, from either end of the challenge. Like a game the robot goes on by itself.</summary>
public sealed partial class MatchRobot
{
    string challenged = "";

    /// <summary>Says yes to every challenge, and comes to its match.</summary>
    public bool AcceptsChallenges { get; set; }

    /// <summary>The challenge's party, by which it is known.</summary>
    public PartyReference Party { get; private set; } = new();

    /// <summary>Asks the friend, and looks for a match as soon as they agree.</summary>
    /// <param name="seat">2 is the partner's; 1 and 3 are the opponents'.</param>
    public RobotCall Challenge(string friendId, int seat = 2, Dictionary<string, object?>? data = null)
    {
        challenged = friendId;
        Claims[MatchProperty.TeamPreferences] =
            RecordJson.Write(new Dictionary<string, string> { [Robot.Id] = "A", [friendId] = seat % 2 == 0 ? "A" : "B" });
        Party = Robot.Call<PartyReference>(MatchOps.CreateParty, new CreatePartyRequest { open = true, maxSize = 2 });
        return Robot.Try(ChallengeCalls.Create, new CreateChallengeRequest
        {
            partyId = Party.Id,
            playerData = [new() { userId = friendId, index = seat }],
            matchCode = Claims[MatchProperty.MatchCode],
            customData = data ?? new() { ["tableShortCode"] = Table.shortCode, ["matchType"] = 12 },
        });
    }

    void TakeNotice(Notification push)
    {
        if (push.code == PushCode.ChallengeCreated && AcceptsChallenges)
        {
            Party = new() { partyId = RecordJson.Read<ChallengeDataObject>(push.content).partyId };
            Robot.Start(MatchOps.JoinParty, Party).Then(_ => Robot.Start(ChallengeCalls.Accept, Party));
        }
        else if (push.code == PushCode.ChallengeStarted && challenged.Length > 0
            && RecordJson.Read<ChallengeDataObject>(push.content).challengerId == Robot.Id)
            Search(challenged);
        else if (push.code == PushCode.ChallengeMatched)
            Join(RecordJson.Read<SorvelMatchmakerMatched>(push.content).matchId);
    }

    /// <summary>Calls the friend to the match that was found.</summary>
    void ShareMatch(string matchId)
    {
        if (challenged.Length > 0)
            Robot.Start(ChallengeCalls.SendMatched, new SendMatchedRequest { partyId = Party.Id, matchId = matchId });
        challenged = "";
    }
}
