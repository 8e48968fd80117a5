namespace Zivazo;

/// <summary>What the toast looks like: a dark plate at the top of the screen, with who brings the news and what it is about.</summary>
static class ToastLook
{
    const float Width = 920;
    const float Height = 136;

    public static Element Toast() => Area().Named("Toasts").Do(screen =>
    {
        // Set up as a whole: the view wakes with everything in its place.
        screen.SetActive(false);
        var view = screen.AddComponent<ToastV2>();
        screen.Transform.Build(
            Area().Named("Toast place").At(new Vector2(0.5f, 1), 0, -Theme.Margin - Height / 2)
                .Do(built => view.defaultPortraitPosition = built.Transform),
            Body(view).At(new Vector2(0.5f, 1), 0, -Theme.Margin - Height / 2));
        screen.SetActive(true);
    });

    static Element Body(ToastV2 view) => Area(
        Around("ui/shadow-button", 0.6f, 0.8f),
        Picture("ui/toast").Fill().Out<Image>(plate => view.plate = plate),
        Area(
            Character("silver",
                Icon("icons/cards", 62).Do(built => view.cards = built),
                Badge("!").Do(built => view.hammer = built)).Do(built => view.hostCharacter = built),
            Character("ginger",
                Icon("icons/clock", 62).Do(built => view.clock = built),
                Icon("icons/token", 62).Do(built => view.tokens = built),
                Icon("icons/key", 62).Do(built => view.key = built)).Do(built => view.rewardCharacter = built),
            Icon("icons/gift", 100).Do(built => view.gift = built)
        ).Size(100, 100).At(new Vector2(0, 0.5f), 100),
        Text("", 32, Color.White, align: TextAlignment.CapitalLeft, wrap: true).Fill(180, 16, 44, 16).Named("Toast text")
            .Out<TextLabel>(label => view.text = label)
    ).Named("Toast").Size(Width, Height).With<CanvasGroup>(group =>
    {
        group.BlocksRaycasts = false;
        view.canvasGroup = group;
    }).Do(built => view.target = built.RectTransform!);

    /// <summary>A portrait with its props at the lower right.</summary>
    static Element Character(string portrait, params Element[] props) => Area(
        Picture($"portraits/{portrait}").Inset(4),
        Picture("ui/ring-gold").Inset(-2),
        Area(props).Size(62, 62).At(new Vector2(1, 0), -8, 14));
}
