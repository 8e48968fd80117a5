namespace Harbinet.Restaurant;

[Scene(StoragePopupController.SceneName)]
sealed class PantryPopupScene : PopupScene<StoragePopupController>
{
    protected override PopupShape? Shape => ScreenShape.IsLandscape ? new(new Vector2(1240, 920)) : PopupShape.OfHeight(1500);

    protected override Element Content(StoragePopupController pantry) => PopupPanel("pantry_title".GetLocalization(), pantry.Close, false,
        Fill(pantry).Either(static it => it.Box(38, 166, 896, 146), static it => it.Box(38, 126, 384, 754)),
        Text("", 28, wrap: true).Out<TextLabel>(label => pantry.hint = label)
            .Either(static it => it.Box(60, 96, 852, 56), static it => it.Box(62, 584, 336, 120)),
        ScrollView(Axis.Vertical, Theme.ButtonGap).Named("ingredients").Out<ScrollRect>(scroll => pantry.scroll = scroll)
            .Either(static it => it.Box(38, 334, 896, 986), static it => it.Box(446, 120, 756, 640)),
        Area(
                Icon("notices/pantry-empty", 300).At(new Vector2(0.5f, 0.5f), 0, 120),
                Text("pantry_empty_title".GetLocalization(), 44, weight: FontWeight.ExtraBold).Size(720, 60).At(new Vector2(0.5f), 0, -80),
                Text("pantry_empty_text".GetLocalization(), 30, Theme.Muted, wrap: true).Size(640, 100).At(new Vector2(0.5f), 0, -170))
            .Named("empty").Hidden().Do(built => pantry.noIngredients = built)
            .Either(static it => it.Box(38, 334, 896, 986), static it => it.Box(446, 120, 756, 640)),
        WideRow(Theme.ButtonGap,
                Area(
                    CreamButton("pantry_throw_away".GetLocalization(), pantry.OnDeletePressed, "glyphs/trash", 36)
                        .Fill().Named("throw away").Do(built => pantry.deleteButton = built),
                    CreamButton("pantry_keep".GetLocalization(), pantry.OnCancelDeletePressed, "glyphs/check", 36)
                        .Fill().Named("keep").Hidden().Do(built => pantry.cancelDeleteButton = built)).Layout(width: 0, flexibleWidth: 1),
                Area(
                    SunButton("pantry_double".GetLocalization(), pantry.OpenExpandPopup, size: Theme.ButtonText).Fill().Named("double")
                        .Do(built => pantry.expandButton = built),
                    Area(TimerPill(300).At(new Vector2(0.5f))).Named("doubled").Hidden().Do(built => pantry.expandExpireContainer = built))
                    .Layout(width: 0, flexibleWidth: 1))
            .Either(static it => it.Box(38, 1342, 896, 114), static it => it.Box(446, 774, 756, 108)),
        Area().Named("throwing away")
            .With<DeleteIngredientPopup>(it => (pantry.deleteIngredientPopup = it).layer = Area()(pantry.Transform).Transform),
        Area().Named("doubling").With<ExpandPantryPopup>(it => (pantry.expandPantryPopup = it).layer = Area()(pantry.Transform).Transform));

    /// <summary>How full it is, and the way to the limits of all grades.</summary>
    static Element Fill(StoragePopupController pantry) => Well(
        Icon("icons/pantry", 104).In(new(0, 0.5f, 82, 2), new(0.5f, 1, 0, -164, 2)),
        Text("", 46, weight: FontWeight.ExtraBold).Out<TextLabel>(label => pantry.totalQuantity = label)
            .Either(static it => it.Box(158, 22, 400, 56), static it => it.Box(20, 300, 344, 80))
            .Aligned(TextAlignment.CapitalLeft, TextAlignment.CapitalCenter),
        Area(ProgressBar(0).Fill().Out<BarFillerV2>(bar => pantry.totalBar = bar))
            .Either(static it => it.Box(158, 86, 600, 36), static it => it.Box(36, 392, 312, 42)),
        RoundButton("cream", "glyphs/info",
            static () => ServiceLocator.NavigationSystem.NavigateImmediate(PantryExplanationPopupSceneController.SceneName), 84)
            .Named("limits").In(new(1, 0.5f, -66), new(0.5f, 0, 0, 100)));
}
