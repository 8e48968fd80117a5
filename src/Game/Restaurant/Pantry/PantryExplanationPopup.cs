using Harbinet.Players;

namespace Harbinet.Restaurant;

[Scene(PantryExplanationPopupSceneController.SceneName)]
sealed class PantryExplanationPopupScene : PopupScene<PantryExplanationPopupSceneController>
{
    const float Side = 40;

    protected override PopupShape? Shape => ScreenShape.IsLandscape ? new(new Vector2(1240, 920)) : PopupShape.OfHeight(1250);

    protected override Element Content(PantryExplanationPopupSceneController popup) => PopupPanel("", popup.Close, false,
        Text("pantry_explanation_text".GetLocalization(), 28, Theme.Muted, wrap: true).Top(74, 94, 90),
        Area(
            Head("icons/cards", "pantry_explanation_matches", DivisionPantryLine.MatchesX),
            Head("icons/market", "pantry_explanation_market", DivisionPantryLine.MarketX)).Top(72, 176, Side),
        Column(12).Fill(Side, 50, Side, 262).Do(built => popup.divisionContent = built.Transform)
    ).Do(built => popup.popupTitleText = built.Find("title")!.GetComponentInChildren<TextLabel>(includeInactive: true)!);

    static Element Head(string picture, string key, float fromRight) => Area(
        Icon(picture, 56).At(new Vector2(0, 0.5f), 24),
        Text(key.GetLocalization(), 26, Theme.Muted, align: TextAlignment.CapitalLeft).Fill(62))
        .Size(210, 72).At(new Vector2(1, 0.5f), -fromRight);
}

/// <summary>Tells how far victories and the market fill the pantry, grade by grade.</summary>
public sealed class PantryExplanationPopupSceneController : PopupSceneController
{
    public const string SceneName = "PantryExplanationPopup";

    public TextLabel popupTitleText = null!;
    public Transform divisionContent = null!;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        popupTitleText.Text = "pantry_explanation_title".GetLocalization();
        divisionContent.Clear();
        foreach (var grade in ServiceLocator.IRankingsConfig.ranks)
            DivisionPantryLine.Build()(divisionContent).GetComponent<DivisionPantryLine>()!.Fill(grade.ID);
    }
}

/// <summary>One grade and its two limits. The player's own is lit.</summary>
public sealed class DivisionPantryLine : Component
{
    /// <summary>How far the middles of the two values are from the right edge.</summary>
    public const float MatchesX = 380, MarketX = 140;

    TextLabel matchesAmount = null!, marketAmount = null!, gradeName = null!;
    DivisionCockadeFiller divisionCockadeFiller = null!;
    Image ground = null!;

    public static Element Build() =>
        Area().Layout(height: 0, flexibleHeight: 1).With<DivisionPantryLine>(static line => line.Transform.Build(
            Picture("ui/well").Fill().Out<Image>(image => line.ground = image),
            Area(Area().With<Image>(static image => (image.PreserveAspect, image.RaycastTarget) = (true, false)), Text("", 24)).Size(84, 84)
                .At(new Vector2(0, 0.5f), 68).With<DivisionCockadeFiller>(cockade =>
                {
                    line.divisionCockadeFiller = cockade;
                    (cockade.shield, cockade.number) =
                        (cockade.GetComponentInChildren<Image>()!, cockade.GetComponentInChildren<TextLabel>()!);
                }),
            Text("", 32, align: TextAlignment.CapitalLeft).Fill(128, 0, 480, 0).Out<TextLabel>(label => line.gradeName = label),
            Text("", 42, weight: FontWeight.ExtraBold).Size(180, 60).At(new Vector2(1, 0.5f), -MatchesX)
                .Out<TextLabel>(label => line.matchesAmount = label),
            Text("", 42, weight: FontWeight.ExtraBold).Size(180, 60).At(new Vector2(1, 0.5f), -MarketX)
                .Out<TextLabel>(label => line.marketAmount = label)));

    public void Fill(int grade)
    {
        var limits = ServiceLocator.MainConfig.foodPalace;
        divisionCockadeFiller.SetGraphics(ServiceLocator.IRankingsConfig.GetRankingGraphics(grade));
        gradeName.Text = PlayerParts.GradeName(grade);
        marketAmount.Text = CoreEngineFormatter.FormatNumber(limits.GetPantryHardLimit(grade));
        matchesAmount.Text = CoreEngineFormatter.FormatNumber(limits.GetPantrySoftLimit(grade));
        if (grade == (ServiceLocator.RuzuraDeze?.Grade ?? 0))
            ground.Sprite = Sprites.Get("ui/well-chosen");
    }
}
