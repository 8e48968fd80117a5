namespace Harbinet.Restaurant;

/// <summary>How the restaurant works, in three pages.</summary>
[Scene(SceneName)]
sealed class AboutRestaurantScene : PopupScene<PopupSceneController>
{
    public const string SceneName = "info_food_palace_v2_popup";

    protected override PopupShape? Shape => PopupShape.OfHeight(1180);

    protected override Element Content(PopupSceneController popup) => PopupPanel("restaurant_about".GetLocalization(), popup.Close, false,
        PageLook.Build<FoodPalaceShortTutorialController>(static _ => { }));
}

/// <summary>The pages of the explanation, for the popup and for those who show it elsewhere.</summary>
static class PageLook
{
    const int Pages = 3;

    /// <summary>The old texts go out to the left while the new ones come in from the right.</summary>
    static readonly AnimatorController Turning = new AnimatorController()
        .State("Idle")
        .State("Turn", new AnimationClip("Turn")
            .Animate<CanvasGroup>("new", AnimationCurve.Smooth((0, 0), (0.35f, 1)), static (group, alpha) => group.Alpha = alpha)
            .Animate<RectTransform>("new", AnimationCurve.Smooth((0, 120), (0.35f, 0)), static (texts, x) =>
                texts.AnchoredPosition = new Vector2(x, 0))
            .Animate<CanvasGroup>("old", AnimationCurve.Smooth((0, 1), (0.25f, 0)), static (group, alpha) => group.Alpha = alpha)
            .Animate<RectTransform>("old", AnimationCurve.Smooth((0, 0), (0.25f, -120)), static (texts, x) =>
                texts.AnchoredPosition = new Vector2(x, 0)))
        .Go("Idle", "Turn", on: "Turn").Go("Turn", "Turn", on: "Turn");

    public static Element Build<T>(Action<T> setUp) where T : PageTutorial, new() => Driven<T>(pages =>
    {
        setUp(pages);
        (pages.keysTitle, pages.keysDescription) = (Keys("restaurant_about_title"), Keys("restaurant_about_text"));
        pages.knobColor = Color.White;
        SceneObject[] pictures = [];
        pages.pageTurned.AddListener(page =>
        {
            foreach (var (index, picture) in pictures.Index())
                picture.SetActive(index == page);
            foreach (var (index, knob) in pages.knobs.Index())
                knob.Sprite = Sprites.Get(index == page ? "ui/dot-active" : "ui/dot");
        });
        return Area(
            Area(
                Picture("ui/plate-dark").Inset(3).With<Mask>().Containing(
                    Picture("ui/stage-teal").Fill(),
                    Area(Winning(), Cooking(), Growing())
                        .Do(built => pictures = [.. built.Transform.Children.Select(static child => child.SceneObject)])),
                Picture("ui/picture-frame").Fill()).Top(560, 110, 56),
            Area(
                Texts(it => (pages.titleFake, pages.descriptionFake) = it).Named("old"),
                Texts(it => (pages.title, pages.description) = it).Named("new")
            ).Fill(70, 170, 70, 700).With<Animator>(animator => (pages.animator = animator).Controller = Turning),
            Row(16, [.. Enumerable.Range(0, Pages).Select(static _ => Picture("ui/dot", Theme.Muted))]).Bottom(30, 120)
                .Do(built => pages.knobs = built.GetComponentsInChildren<Image>(includeInactive: true)),
            Text("restaurant_about_next".GetLocalization(), 28, Theme.Muted).Bottom(40, 60));
    }).Named("page").Pressable<T>(static pages => pages.Pressed()).AsGround();

    static List<string> Keys(string prefix) => [.. Enumerable.Range(1, Pages).Select(page => $"{prefix}_{page}")];

    static Element Texts(Action<(PhraseLocalizationRichTextUI Title, PhraseLocalizationRichTextUI Text)> take) => Area(
        Text("", 44, weight: FontWeight.ExtraBold).Top(60),
        Text("", 34, Theme.Muted, wrap: true).Fill(0, 0, 0, 76)
    ).With<CanvasGroup>().Do(built =>
    {
        var labels = built.GetComponentsInChildren<TextLabel>(includeInactive: true);
        take((labels[0].SceneObject.AddComponent<PhraseLocalizationRichTextUI>(),
            labels[1].SceneObject.AddComponent<PhraseLocalizationRichTextUI>()));
    });

    /// <summary>Won matches bring ingredients.</summary>
    static Element Winning() => Area(
        Fanned("eggs", -280, 30, 14), Fanned("cheese", -170, 140, 6), Fanned("tomato", 0, 180, 0), Fanned("flour", 170, 140, -6),
        Fanned("fish", 280, 30, -14), Icon("icons/cards", 280).At(new Vector2(0.5f), 0, -80));

    static Element Fanned(string ingredient, float x, float y, float degrees) =>
        Icon($"ingredients/{ingredient}", 130).Turned(degrees).At(new Vector2(0.5f), x, y);

    static Element Cooking() => Area(
        Picture("ui/glow").Size(460, 460).At(new Vector2(0.5f), 170, 0),
        Picture("cooks/creperie-work").Size(360, 480).At(new Vector2(0.5f), -170, 0, new Vector2(0.5f)),
        Picture("dishes/pancakes").Size(300, 300).At(new Vector2(0.5f), 180, -10, new Vector2(0.5f)));

    static Element Growing() => Area(
        TowerPiece("restaurant/roof", 360, 0), TowerPiece("restaurant/room-pizzeria", 520, 360), TowerPiece("restaurant/beam", 48, 880),
        TowerPiece("restaurant/room-creperie", 520, 928), TowerPiece("restaurant/beam", 48, 1448)
    ).Size(1080, 1496).Scaled(0.34f).At(new Vector2(0.5f));

    static Element TowerPiece(string picture, float height, float down) =>
        Picture(picture).Size(picture.Contains("room") ? 1008 : 1080, height).At(new Vector2(0.5f, 1), 0, -down, new Vector2(0.5f, 1));
}
