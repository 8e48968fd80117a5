namespace Harbinet.Restaurant;

/// <summary>Tells which ingredient for the horse race the monthly pass's table gives today, and how much of it.</summary>
public sealed class RaceIngredientExtractionInfoPopupSceneController : PopupSceneController
{
    public TextLabel raceIngredientIconText = null!, rangeText = null!;

    static MonthlyPassDataGetter monthlyPassDataGetter => ServiceLocator.MonthlyPassDataGetter;

    protected override void OnStart()
    {
        Fill();
        monthlyPassDataGetter.Reload(() =>
        {
            if (!IsDestroyed)
                Fill();
        }, showBlackOverlay: false);
    }

    void Fill()
    {
        ServiceLocator.FoodPalaceManager.SetIngredientSprite(
            raceIngredientIconText, monthlyPassDataGetter.RaceDailyIngredientId, iconOnly: true);
        var range = monthlyPassDataGetter.HorseRaceDonationRange;
        rangeText.Text = $"{"between".GetLocalization()} {range.Min} - {range.Max}";
    }
}

[Scene(SceneName)]
sealed class RaceIngredientScene : PopupScene<RaceIngredientExtractionInfoPopupSceneController>
{
    public const string SceneName = "RaceIngredientExtractionInfoPopup";

    protected override PopupShape? Shape => new(new Vector2(860, 780));

    protected override Element Content(RaceIngredientExtractionInfoPopupSceneController popup) => PopupPanel(
        "restaurant_race_today".GetLocalization(), popup.Close, false,
        Picture("ui/glow").Size(460, 460).At(new Vector2(0.5f, 1), 0, -320),
        Text("", 280).Size(320, 320).At(new Vector2(0.5f, 1), 0, -320).Out<TextLabel>(label => popup.raceIngredientIconText = label),
        Well(Text("", 44, weight: FontWeight.ExtraBold).Out<TextLabel>(label => popup.rangeText = label)).Bottom(120, 90, 110));
}
