using Harbinet.Economy;
using Harbinet.NewHome.RedeemChestPanel;
using Harbinet.Tools;
using Harbinet.Tools.Touring;
using Zivazo;

namespace Harbinet.Tests;

/// <summary>Popups that are opened by name, and what galleries open.</summary>
sealed class SmallScreens : Leg
{
    public override void Walk(Tourist you, GameRig rig)
    {
        (string Scene, ISceneContext? Context)[] screens =
        [
            ("MultiRedeemPopup", new MultiRedeemSceneContext(default, [new() { id = "currency.coins", amount = 1500 }])),
            ("PrizeReceivedPopup", new PrizeReceivedPopupDataContext("new_badges_title", "new_badges_description")),
            ("UnlockAtLevelPopup", new UnlockAtLevelContext { currentLevel = 3, requiredLevel = 5, key = "unlock_level_text" }),
            ("NewTablesUIPopup", null),
            ("NewBadgesPopup", null),
            ("ShortMatchesPopup", null),
            ("Gallery.OldEventStartPopup", null),
            ("Gallery.AdventureVideoPopup", null),
        ];
        foreach (var (scene, context) in screens)
            you.Open(scene, context).See(scene).Back();

        Galleries.Enter(you, "Gallery.StorePieces").Tap("To Chests").See("store-shortcut", after: 0.4).Wait(1)
            .Tap("Store error").See("store-error").Back();

        Galleries.Enter(you, "Gallery.RestaurantGuide").Tap("guide").Reach("FoodPalaceTutorialPopup").See("guide-words", after: 2);
        you.Tap("guide next").See("guide-build", after: 2).Tap("Build").See("guide-wait", after: 2).Back();
        Galleries.Enter(you, "Gallery.RestaurantFinds").See("ingredient", after: 1).Tap("strawberry").See("taken", after: 0.3);

        Galleries.Enter(you, "Gallery.HelpDesk").See("help-desk");

        Galleries.Enter(you, "Gallery.Shell");
        foreach (var notice in (string[])["Terms", "Rating", "Info", "Club league", "Event info"])
            you.Tap(notice).See(notice.Replace(' ', '-')).Back();
    }
}
