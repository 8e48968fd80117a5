namespace Harbinet.Support;

[Scene(RateUsV2PopupSceneController.SceneName)]
sealed class RateUsV2PopupScene : PopupScene<RateUsV2PopupSceneController>
{
    protected override PopupShape? Shape => PopupShape.OfHeight(900);

    protected override Element Content(RateUsV2PopupSceneController popup) => PopupPanel("", popup.Close, false,
        Around(popup).With<GoToExternalResource>(leaving => popup.rateSlider.extRes = leaving)
    ).Do(panel => popup.headerText = panel.Find("title")!.GetComponentInChildren<TextLabel>(includeInactive: true)!);

    static Element Around(RateUsV2PopupSceneController popup) => Area(
        Upper("notices/rating", 420, "rating_like_text").Socket(socket => popup.cardsSocket = socket),
        Area(Picture("ui/rays").Size(560, 560).At(new Vector2(0.5f, 1), 0, -250),
            Icon("icons/chest-teal", 320).At(new Vector2(0.5f, 1), 0, -250)).Socket(socket => popup.giftSocket = socket),
        Upper("notices/rating", 420, "rating_stars_text").Socket(socket => popup.starSocket = socket),
        Line("rating_gift_text").Socket(socket => popup.rateUsTextSocket = socket),
        RateUsLook.Stars(popup).Bottom(RateUsLook.StarSize, 110, 50).Socket(socket => popup.starSliderSocket = socket),
        WideRow(Theme.ButtonGap,
            CreamButton("rating_no".GetLocalization()).Named("no").Out<Button>(button => popup.noButton = button),
            SunButton("rating_yes".GetLocalization()).Named("yes").Out<Button>(button => popup.yesButton = button)
        ).Bottom(126, 52, 56).Socket(socket => popup.buttonSocket = socket)
    ).With<StepSequencePlayer>(player =>
    {
        popup.switchStepSequenceController = player;
        player.Steps.Add(new("", static built =>
        {
            built.Transform.LocalScale = new(0.86f);
            return built.Transform.TweenScale(1, 0.28).SetEase(Ease.OutBack);
        }));
    });

    static Element Upper(string picture, float size, string text) =>
        Area(Icon(picture, size).At(new Vector2(0.5f, 1), 0, -270), Line(text));

    static Element Line(string key) => Text(key.GetLocalization(), 38, Theme.Muted, wrap: true).Bottom(130, 280, 80);
}

static class RateUsLook
{
    public const float StarSize = 144;

    const int MostStars = 5;

    public static Element Socket(this Element element, Action<RectTransform> take) => element.Do(built => take(built.RectTransform!));

    /// <summary>Stars that vote when they are tapped.</summary>
    public static Element Stars(RateUsV2PopupSceneController popup) => Row(20, [.. Enumerable.Range(1, MostStars).Select(Star)]).Do(row =>
    {
        // It only shows the vote. Following the pointer, it would take a click away from the star as soon as the hand moves.
        var slider = row.AddComponent<Slider>(it => (it.MinValue, it.MaxValue, it.Enabled) = (0, MostStars, false));
        popup.rateSlider = row.AddComponent<RateUsV2Slider>(it =>
        {
            (it.slider, it.rateUsV2PopupSceneController, it.stars) =
                (slider, popup, row.GetComponentsInChildren<RateUsStarHighlighter>(includeInactive: true));
            foreach (var star in it.stars)
                star.slider = it;
            slider.OnValueChanged.AddListener(_ => it.ValueChanged());
        });
    });

    public static Element Star(int number) => Area(
        Icon("icons/rating-star-empty", StarSize),
        Icon("icons/rating-star", StarSize).Named("lit")
    ).Layout(StarSize, StarSize).Pressable().Named($"star-{number}").Do(built => built.AddComponent<RateUsStarHighlighter>(star =>
    {
        star.starNumber = number;
        star.image = built.Find("lit")!.GetComponentInChildren<Image>(includeInactive: true)!;
        star.image.Color = Color.White.WithAlpha(0);
        built.GetComponent<Button>()!.OnClick.AddListener(star.OnClick);
    }));
}
