using System.Collections;
using Harbinet.NewHome;

namespace ZivazoV2;

/// <summary>The ways out of a match.</summary>
public partial class GameLoop
{
    /// <summary>How long a tournament may take to record a given-up match, in seconds.</summary>
    const double LongestRecording = 5;

    /// <summary>One way out is enough: others may open while the match scene still navigates.</summary>
    bool hasLeft;

    /// <summary>Whoever gives up may come back until the match ends. A tournament's round is lost at once.</summary>
    public bool KeepsSeat => IsLive && matchConfig.matchType != MatchType.TOURNAMENT;

    void LeaveGameCallback(string reason)
    {
        DebugLog("LeaveGameCallback called by Marshall");
        Leave(false, reason);
    }

    /// <summary>The player gives up. In a tournament that is a lost match, which is recorded first.</summary>
    void AbandonGameCallback()
    {
        const string reason = "user_action_leave";
        if (setup.cgaController.OrNull() is { } animations)
            animations.Wait = false;
        if (matchConfig.matchType == MatchType.TOURNAMENT && tournamentManager is not null)
        {
            StartRoutine(LeaveAnyway());
            tournamentManager.MatchResult(false, () => Leave(false, reason));
        }
        else
            Leave(false, reason);

        // A tournament that can't record the match never calls back.
        IEnumerator LeaveAnyway()
        {
            yield return new WaitForSeconds(LongestRecording);
            Leave(false, reason);
        }
    }

    /// <summary>The result needs no room: whoever reads it may go on reading.</summary>
    void Room_RoomDisposed(object? sender, EventArgs args)
    {
        if (!matchEnded)
            Leave(false, "room_disposed");
    }

    void Leave(bool isInactive, string reason)
    {
        if (hasLeft)
            return;
        hasLeft = true;
        UserInfoBarComponent.FillCurrency();
        setup.leaveGameSignal?.Invoke(isInactive, reason);
    }
}
