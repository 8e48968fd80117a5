using Harbinet.Engine;
using Zivazo;
using ZivazoV2;
using MatchType = Zivazo.MatchType;

namespace Harbinet.Tools.RandomPlay;

/// <summary>Notices a game that stands still where it should go on by itself. The player, who could leave, would not.</summary>
sealed class Watchdog(Session session)
{
    const double Patience = 100;

    static readonly string[] Passages = ["WaitingRoomPanel", "MatchScene", "Bootstrap", "ResetData"];

    (string Scene, int Turn) place;
    double since, nextLook;

    public void Step()
    {
        var now = session.Diary.Now;
        if (now < nextLook)
            return;
        nextLook = now + 2;
        var match = SceneManager.Find(MatchSceneController.SceneName)?.FindComponent<MatchSceneController>();
        var current = (session.Rig.Scene, match?.MatchConfig?.movesCounter ?? 0);
        if (current != place || session.Mishaps.IsRecent || !MustGoOn(match))
            (place, since) = (current, now);
        else if (now - since > Patience)
            throw new FaultFoundException($"{place.Scene} has stood still for {Patience} s, in turn {place.Turn}.");
    }

    /// <summary>The lesson, the menu and the end of a match wait for the player.</summary>
    bool MustGoOn(MatchSceneController? match) => session.IsAtTheTable
        ? match?.MatchConfig.matchType != MatchType.TUTORIAL && !session.ShowsAResult
            && SceneManager.FindComponent<Marshall>() is not { IsMenuOpen: true }
        : Passages.Contains(session.Rig.Scene);
}
