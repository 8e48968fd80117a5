namespace ZivazoV2;

/// <summary>Shades the table but for what a step is about, and lets only the presses through that the step asks for.</summary>
public sealed class LessonView : Component
{
    public const float HideSeconds = 0.15f;

    const float ShadeAlpha = 0.62f;

    /// <summary>Above the shade, from back to front. The glass keeps the pointer from what is only to be seen.</summary>
    enum Layer { Seen = 1, Host, Glass, Pressable, Words, Popups }

    TableView table = null!;
    ObjectEnhancer lift = null!;
    CanvasGroup group = null!;
    LessonSpeech speech = null!;
    TappingHand hand = null!;
    CardView[] cards = [];
    Button[] buttons = [];

    /// <summary>The learner wants to go on.</summary>
    public bool IsRead { get; private set; }

    RectTransform? Target => cards.Length > 0 ? cards[0].RectTransform : FirstPressable()?.RectTransform;

    public static LessonView Create(TableView table) => Area().Named("lesson").Hidden().With<LessonView>(it =>
    {
        it.table = table;
        table.Layout.HasHost = true;
        it.group = it.SceneObject.AddComponent<CanvasGroup>(static group => group.Alpha = 0);
        it.Transform.Build(
            Fill(Theme.Scrim.WithAlpha(ShadeAlpha)).Named("shade").With<ObjectEnhancer>(enhancer => it.lift = enhancer),
            On(Layer.Glass, Area(
                Area().Blocking().With<Button>(button => button.OnClick.AddListener(() => it.speech.Insist())).AsGround().Named("glass"))),
            LessonSpeech.Build(table.Layout, () => it.IsRead = true, host => On(Layer.Host, host), words => On(Layer.Words, words))
                .Out<LessonSpeech>(built => it.speech = built),
            On(Layer.Pressable,
                Area(CreamButton("lesson_leave_yes".GetLocalization(), () => table.GetComponent<PausePanel>()?.AskToLeave(), size: 32)
                    .Named("skip").Size(190, 108).In(new(1, 1, -106, -102), new(1, 1, -116, -76)))
                    // It covers the button for sorting, which grows with the window.
                    .Shaped((corner, _) =>
                        (corner.Pivot, corner.LocalScale) = (Vector2.One, new Vector3(table.Layout.HudScale, table.Layout.HudScale, 1)))),
            On(Layer.Words, Area(TappingHand.Build(() => it.Target).Out<TappingHand>(built => it.hand = built))));
    })(table.Panels).GetComponent<LessonView>()!;

    public void Show(LessonStep step, int number, int count)
    {
        IsRead = false;
        Tweens.Kill(group);
        SceneObject.SetActive(true);
        group.TweenFade(1, 0.25f);

        cards = [.. step.Cards.SelectMany(id => table.Cards.Hand.Where(card => card.Id == id))];
        buttons = [.. step.Buttons.Select(name => table.Bids.SceneObject.Find(name)!.GetComponent<Button>()!)];
        foreach (var part in Parts(step.Lit))
            lift.Enhance(part, (int)Layer.Seen);
        // In the order of the hand, so that each card keeps its index in sight.
        foreach (var card in table.Cards.Hand.Where(cards.Contains))
            lift.Enhance(card.Transform, (int)Layer.Pressable);
        foreach (var button in buttons)
            lift.Enhance(button.Transform, (int)Layer.Pressable);
        // The rules and the way out stay within reach.
        lift.Enhance(table.SceneObject.Find("menu"), (int)Layer.Pressable);
        lift.Enhance(table.Popups, (int)Layer.Popups);

        Glow(true);
        // Of cards that lie over each other only the left edge is free; a button's words stay in sight.
        hand.Aside = new Vector2(cards.Length > 1 ? -0.28f : 0.25f, -0.18f);
        hand.SceneObject.SetActive(!step.IsOnlyRead);
        speech.Say(step, $"{number} / {count}", standsLeft: cards.Sum(static card => card.RectTransform.AnchoredPosition.X) > 1);
    }

    public void Hide()
    {
        Glow(false);
        (cards, buttons) = ([], []);
        lift.Unenhance();
        group.TweenFade(0, HideSeconds).OnComplete(() => SceneObject.SetActive(false));
    }

    IEnumerable<Transform> Parts(LessonLight lit)
    {
        if (lit.HasFlag(LessonLight.Trick))
            yield return table.Cards.OnTable;
        if (lit.HasFlag(LessonLight.Panel))
            yield return table.Bids;
        if (lit.HasFlag(LessonLight.Hand))
            yield return table.Cards.InHand;
        if (lit.HasFlag(LessonLight.Score))
            yield return table.Score.Transform;
        if (lit.HasFlag(LessonLight.Partner))
            yield return table.Seat(PlayerID.Top).Transform;
    }

    Button? FirstPressable()
    {
        foreach (var button in buttons)
            if (button.IsPresent() && button.IsInteractable)
                return button;
        return null;
    }

    void Glow(bool shines)
    {
        foreach (var card in cards)
            card.Glow(shines);
    }

    static Element On(Layer layer, Element element) =>
        element.With<Canvas>(canvas => (canvas.OverrideSorting, canvas.SortingOrder) = (true, (int)layer)).With<GraphicRaycaster>();
}
