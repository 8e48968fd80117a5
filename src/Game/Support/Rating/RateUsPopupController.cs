using Harbinet.Analytics.Events;
using Harbinet.Home;

namespace Harbinet.Support;

/// <summary>The older prompt, whose stars are drawn across. It closes at once after any rating.</summary>
public sealed class RateUsPopupController : PopupSceneController
{
    public const string SceneName = "RateUsPopup";

    public RateUsSliderV1 rateUseLogic = null!;

    public RateUsPopupController() => backBehaviour = BackBehaviour.Custom;

    public override BackButtonData GetBackCustomData()
    {
        if (!rateUseLogic.HasRatedApp)
            ServiceLocator.Analytics.SendEvent(GlobalRating.GetWith(0, GlobalRating_RatingType.store));
        return new(BackBehaviour.Default, HomePanelController.SceneName);
    }
}

[Scene(RateUsPopupController.SceneName)]
sealed class RateUsPopupScene : PopupScene<RateUsPopupController>
{
    protected override PopupShape? Shape => NoticeShape;

    protected override Element Content(RateUsPopupController popup) => PopupPanel(
        "rateUsV2Header_rateNoGift".GetLocalization(), popup.Close, false,
        Icon("notices/rating", 400).At(new Vector2(0.5f, 1), 0, -260),
        Text("rating_draw_text".GetLocalization(), 36, Theme.Muted, wrap: true).Bottom(110, 260, 80),
        Area(
            Area().With<Image>(ground => ground.Color = Color.Clear),
            Row(20, [.. Enumerable.Range(0, 5).Select(static number => RateUsLook.Star(number))])
                .Do(static row => row.AddComponent<CanvasGroup>(it => it.BlocksRaycasts = false)),
            Icon("glyphs/up", 90, Theme.Ink).At(new Vector2(0, 0), 90, -10).Named("hand")
        ).Size(5 * RateUsLook.StarSize + 4 * 20, RateUsLook.StarSize).At(new Vector2(0.5f, 0), 0, 170).Named("stars").Do(row =>
        {
            var slider = row.AddComponent<Slider>(it => (it.MinValue, it.MaxValue) = (0, 5));
            popup.rateUseLogic = row.AddComponent<RateUsSliderV1>(it =>
            {
                (it.slider, it.stars) = (slider, row.GetComponentsInChildren<RateUsStarHighlighter>(includeInactive: true));
                slider.OnValueChanged.AddListener(_ => it.ValueChanged());
            });
            row.AddComponent<RateUsHandAnimatorScript>(hint =>
            {
                hint.handObj = row.Find("hand")!;
                hint.handAnim = row.AddComponent<StepSequencePlayer>(static player => player.Steps.Add(new("hand",
                    static hand => hand.RectTransform!.TweenAnchorPositionX(700, 1.1))));
                slider.OnValueChanged.AddListener(_ => hint.StopAnimation());
            });
            // It outlives the popup, which closes while the page is still to open.
            popup.rateUseLogic.extRes =
                ServiceLocator.HasInstance ? ServiceLocator.RatingHandOver : row.AddComponent<GoToExternalResource>();
        }));
}
