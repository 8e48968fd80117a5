using Harbinet.ClubWars;
using Harbinet.Tools;
using Harbinet.Tools.Touring;

namespace Harbinet.Tests;

/// <summary>The baskets of the war over eggs, its ranking, and the invitation to a club.</summary>
sealed class EggWar : Leg
{
    const string Baskets = "Gallery.ClubWarBaskets";

    public override void Walk(Tourist you, GameRig rig)
    {
        you.Open(Baskets).Reach(Baskets).See("baskets").Tap("steal eggs").See("stolen", after: 2).See("egg-in-flight", after: 5).Wait(6);
        you.Tap("ranking").Reach(ClubWarLeaderboardPopupController.SceneName).See("ranking").Tap("confirm").Reach(Baskets);
        you.Tap("only for clubs").Reach(GenericClubSubscriptionSceneController.SceneName).See("only-for-clubs");
        you.Tap("info").Reach("ClubWarRulesInfoPopup").See("how-war-works", after: 3).Back()
            .Reach(GenericClubSubscriptionSceneController.SceneName);
    }
}
