using Harbinet.Engine;
using Harbinet.Home;
using Harbinet.NewHome;
using Harbinet.Players;
using Zivazo;

namespace Harbinet.Tools.Touring;

/// <summary>Screens whose features are still to come, or whose occasion is rare. They are opened by name.</summary>
sealed class Backstage : Leg
{
    public override void Walk(Tourist you, GameRig rig)
    {
        var table = ServiceLocator.GameTableCollection.Get("ZIVAZO_2")!;
        (string Scene, ISceneContext? Context)[] screens =
        [
            ("OtherProfilePopup", new OtherProfileSceneContext { botUserName = "Milo Renard" }),
            ("DoubleWinRequestPopup", null),
            ("IngredientsByDivisionPopup", new GameTableCombinationDataContext { Table = table }),
            ("DefaultInfoPopup", new DefaultInfoPopupSceneContext
            {
                Title = "news_title".GetLocalization(),
                Steps = [new(InfoSteps.Illustrated("icons/crown"), "new_tables_description".GetLocalization())],
            }),
            (MissedMatchContext.SceneName, new MissedMatchContext(
                new() { win = [new() { id = "currency.coins", amount = 950 }, new() { id = "currency.tokens", amount = 2 }] })),
            ("NotEnoughStarsPopup", null),
            ("MigrationBlockPopup", null),
            ("MigrationBlockPopupToHome", null),
            ("FunPanel", null),
        ];
        foreach (var (scene, context) in screens)
            you.Open(scene, context).See(scene).Back();
    }
}

/// <summary>Every gallery, by its name, and what some of them open.</summary>
sealed class Galleries : Leg
{
    public override void Walk(Tourist you, GameRig rig)
    {
        foreach (var gallery in SceneManager.Registered.Where(IsGallery).Order(StringComparer.Ordinal).ToArray())
            Enter(you, gallery).See(gallery["Gallery".Length..].TrimStart('.'), after: TimeToShow(gallery));

        Enter(you, "Gallery.Rules");
        foreach (var page in (string[])["bids", "points", "cards"])
            you.Tap($"rules_page_{page}".GetLocalization()).See($"coinche-{page}");

        Enter(you, "GalleryClips");
        foreach (var clip in (string[])["trumps", "chests", "coinche", "television"])
            you.Tap(clip).See($"clip-{clip}", after: 2.5).See($"clip-{clip}", after: 3.3).See($"clip-{clip}", after: 3.3).Wait(3);
        you.Tap("consent").See("consent").Tap("consent no");

        Enter(you, "Gallery.RestaurantPieces").Tap("race today").See("race-today").Back();
    }

    /// <summary>A match's end unfolds slowly, and declared cards lie on the table only for a moment.</summary>
    static double TimeToShow(string gallery) => gallery.Contains("Match") ? 8 : gallery == "Gallery.Declared" ? 1 : 2;

    static bool IsGallery(string scene) => scene.StartsWith("Gallery", StringComparison.Ordinal) && !scene.IsPopupName();

    /// <summary>Most galleries know nothing of the bars, and would keep those of the screen before.</summary>
    internal static Tourist Enter(Tourist you, string gallery)
    {
        UserInfoBarComponent.SetVisibility(UserInfoBarComponent.InfoBarVisibility.CompleteHide);
        MenuController.Instance!.SetVisibility(UserInfoBarComponent.InfoBarVisibility.CompleteHide, gallery);
        return you.Open(gallery);
    }
}
