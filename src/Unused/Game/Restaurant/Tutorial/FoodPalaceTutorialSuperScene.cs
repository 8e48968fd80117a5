namespace Harbinet.Restaurant;

/// <summary>The words of the guide over a tower. What it points at belongs to the screen below.</summary>
[Scene("FoodPalaceTutorialPopup")]
sealed class FoodPalaceTutorialSuperScene : PopupScene<FoodPalaceTutorialSuperController>
{
    protected override Element Content(FoodPalaceTutorialSuperController guide) => Area(
        Area().Named("enhancer").With<ObjectEnhancer>().Out<ObjectEnhancer>(enhancer => guide.enhancer = enhancer),
        Step(0, false, built => guide.step1 = built, SunButton("home_tour_forward".GetLocalization(), guide.Step1Ended, size: 36)
            .Named("guide next").Size(260, 88).At(new Vector2(1, 0), -150, -14)),
        Step(3, true, built => guide.step2 = built),
        Step(4, true, built => guide.step3 = built),
        Step(5, true, built => guide.step4 = built),
        Step(7, true, built => guide.step5 = built),
        Step(9, true, built => guide.step6 = built),
        Step(10, true, built => guide.step7 = built),
        Picture("hosts/hand-cursor").Scaled(0.6f).Named("hand").With<TappingHand>().Hidden().Do(built => guide.hand = built));

    static Element Step(int words, bool isHidden, Action<SceneObject> take, Element? button = null) => PaperPanel(
        Picture("cooks/generic-stand").Size(210, 280).At(Vector2.Zero, 130, 20, new Vector2(0.5f, 0)),
        Text($"food_palace_tutorial_dialog_{words}".GetLocalization(), 34, wrap: true, align: TextAlignment.MiddleLeft)
            .Fill(250, 56, 40, 30),
        button ?? Area()
    ).Size(972, 260).In(new(0.5f, 1, 0, -420), new(0.5f, 1, -400, -300, 0.86f)).Named($"words {words}").Do(take).Hidden(isHidden);
}
