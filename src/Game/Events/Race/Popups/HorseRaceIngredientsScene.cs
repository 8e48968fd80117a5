namespace Harbinet.Events;

[Scene(HorseRaceIngredientsPopupController.SceneName)]
sealed class HorseRaceIngredientsScene : PopupScene<HorseRaceIngredientsPopupController>
{
    const int Columns = 4;

    protected override PopupShape? Shape => ScreenShape.IsLandscape ? new(new(1000, 860)) : PopupShape.OfHeight(1180);

    protected override Element Content(HorseRaceIngredientsPopupController popup) =>
        PopupPanel("race_choose_ingredient".GetLocalization(), popup.Close, false,
            Text("race_choose_ingredient_hint".GetLocalization(), 30, Theme.Muted).Top(50, 92, 60),
            ScrollView(Axis.Vertical, 0, Grid(Columns, 236).Do(built => popup.content = built.Transform)).Fill(44, 36, 44, 160));

    internal static Element Cell() => Driven<HorseRaceChooseIngredientCellController>(static cell => Area(
            Picture("ui/well").Fill().Out<Image>(image => cell.background = image),
            Picture("ui/well-chosen").Fill().Out<Image>(image => cell.dailyIngredientOutline = image),
            Text("", 104).Fill(10, 56, 10, 10).Out<TextLabel>(label => (cell.ingredientText, label.AutoSize) = (label, false)),
            Text("", 34, weight: FontWeight.ExtraBold).Bottom(46, 12, 12).Out<TextLabel>(label => cell.quantityText = label),
            Icon("ui/step-done", 56).At(Vector2.One, -30, -30).Do(built => cell.selectedObject = built)))
        .Pressable().Do(static built =>
            built.GetComponent<HorseRaceChooseIngredientCellController>()!.ingredientButton = built.GetComponent<Button>()!);
}
