using Harbinet.Zivazo.Core.DataModel;

namespace ZivazoV2;

/// <summary>
/// The host and his balloon. They keep clear of what he talks about: upright he stands beside the card to play, or looks
/// over the balloon while a panel takes the lower half; across he stands to the right of the table.
/// </summary>
public sealed class LessonSpeech : WindowFollower
{
    const float Padding = 44;
    const float WordsTop = 112;
    const float RankingHeight = 146;
    const float ButtonHeight = 96;
    const float Gap = 18;
    const float HostHeight = 600;
    const float NarrowestBalloon = 480;

    /// <summary>How much of the host is seen above the lower edge of the window, or above the balloon.</summary>
    const float Standing = 540, StandingAcross = 400, Peeking = 320;

    /// <summary>Left of the button that skips the lesson.</summary>
    const float PeekingX = 180;

    TableLayout layout = null!;
    RectTransform hostWindow = null!, balloon = null!, tail = null!, ranking = null!, next = null!;
    Image host = null!;
    TextLabel title = null!, progress = null!, words = null!;
    bool isAbovePanel, isAboveTrick, standsLeft;

    /// <param name="hostLayer">Puts the host, and <paramref name="wordsLayer"/> the balloon, in their places among the lit things.</param>
    public static Element Build(TableLayout layout, Action read, Func<Element, Element> hostLayer, Func<Element, Element> wordsLayer) =>
        Driven<LessonSpeech>(it =>
        {
            it.layout = layout;
            return Area(
                hostLayer(Area(Window(Icon("hosts/host-welcome", HostHeight).At(new Vector2(0.5f, 1), pivot: new Vector2(0.5f, 1))
                    .Out<Image>(built => it.host = built))
                    .Size(0, 0).Do(built => it.hostWindow = built.RectTransform!))),
                wordsLayer(Area(it.Paper(read))));
        });

    Element Paper(Action read) => Balloon("down", hot: false).Size(0, 0).Named("lesson-balloon").Containing(
            NamePlate("Augustin", ours: true).Size(190, 54).At(new Vector2(0, 1), 134, 0),
            Text("", 44, weight: FontWeight.ExtraBold, align: TextAlignment.CapitalLeft).Top(60, 44, Padding).Named("lesson-title")
                .Out<TextLabel>(built => title = built),
            Text("", 26, Theme.Muted, align: TextAlignment.CapitalRight).Top(36, 16, Padding - 8).Out<TextLabel>(built => progress = built),
            Text("", 34, weight: FontWeight.SemiBold, align: TextAlignment.UpperLeft, wrap: true)
                .Fill(Padding, 0, Padding, WordsTop).Named("lesson-words")
                .Out<TextLabel>(built => (words, built.AutoSize, built.Overflow) = (built, false, TextOverflow.Overflow)),
            WideRow(0).Bottom(RankingHeight, 30, Padding / 2).Do(built => ranking = built.RectTransform!),
            SunButton("lesson_next".GetLocalization(), read).AsSwitch().Size(320, ButtonHeight)
                .At(Vector2.UnitX, -Padding, 38, Vector2.UnitX).Named("lesson-next").Do(built => next = built.RectTransform!))
        .Do(built => (balloon, tail) = (built.RectTransform!, built.Find("Tail")!.RectTransform!));

    public void Say(LessonStep step, string number, bool standsLeft)
    {
        (isAbovePanel, isAboveTrick, this.standsLeft) = (step.Buttons.Length > 0, step.Lit.HasFlag(LessonLight.Trick), standsLeft);
        (title.Text, progress.Text) = ($"{step.Key}_title".GetLocalization(), number);
        words.Text = step.Key.GetLocalization(LessonDeal.PartnerName).Replace("<b>", "<color=#0F7379><b>").Replace("</b>", "</b></color>");
        // He points to the left, where there is nothing to see when he stands there.
        host.Sprite = Sprites.Get($"hosts/host-{(standsLeft ? "thumbs-up" : step.Pose)}");
        next.SceneObject.SetActive(step.IsOnlyRead);
        ranking.Clear();
        ranking.Build([.. step.Ranking.Select(Ranked)]);
        ranking.SceneObject.SetActive(step.Ranking.Length > 0);
        FindPlace();

        FXController.Instance?.PlaySound(SoundId.messageReceived);
        balloon.LocalScale = new Vector3(0.9f, 0.9f, 1);
        balloon.TweenScale(1, 0.3).SetEase(Ease.OutBack);
    }

    /// <summary>The learner has pressed something else than what the words ask for.</summary>
    public void Insist()
    {
        Tweens.Kill(balloon);
        balloon.LocalScale = Vector3.One;
        balloon.TweenPunchScale(new Vector3(0.05f, 0.05f, 0), 0.3f);
    }

    public override void FindPlace()
    {
        var corner = layout.Size / 2;
        var left = (isAbovePanel ? 504 : 350) * layout.PanelScale + 30;
        if (layout.IsLandscape && corner.X - left > NarrowestBalloon)
        {
            var width = MathF.Min(640, corner.X - 24 - left);
            var hostX = MathF.Min(corner.X - 220, left + 440);
            var height = StandingAcross + (layout.Size.Y - 1080) / 4;
            Arrange(left + width / 2, height + 30 - corner.Y, width, 31, hostX, -corner.Y, height);
        }
        else if (isAbovePanel)
        {
            var bottom = isAboveTrick
                ? TopOf(layout.PoseOf(new(CardArea.TurnedUp))) + 20
                : layout.PanelBottom + (layout.PanelHeight + 110) * layout.PanelScale;
            Arrange(0, bottom, 1008, 34, PeekingX, 0, 0);
            var edge = bottom + balloon.Height - 10;
            PlaceHost(PeekingX, edge, Peeking, MathF.Min(1, (corner.Y - edge) / Peeking));
        }
        else
            Arrange(0, Standing + 40 - corner.Y, 1008, 34, standsLeft ? -300 : 300, -corner.Y, Standing);
    }

    void Arrange(float x, float bottom, float width, float textSize, float hostX, float hostBottom, float hostHeight)
    {
        words.FontSize = textSize;
        balloon.Pivot = new Vector2(0.5f, 0);
        balloon.SizeDelta = new Vector2(width, 0);
        var foot = ranking.SceneObject.ActiveSelf ? RankingHeight + Gap : next.SceneObject.ActiveSelf ? ButtonHeight + Gap : 0;
        balloon.SizeDelta = new Vector2(width, WordsTop + words.PreferredHeight + foot + 38);
        balloon.AnchoredPosition = new Vector2(x, bottom);
        tail.SceneObject.SetActive(hostHeight > 0);
        tail.AnchoredPosition = tail.AnchoredPosition with { X = hostX - x };
        PlaceHost(hostX, hostBottom, hostHeight);
    }

    void PlaceHost(float x, float bottom, float height, float scale = 1)
    {
        hostWindow.SizeDelta = new Vector2(HostHeight, height);
        hostWindow.AnchoredPosition = new Vector2(x, bottom + height * scale / 2);
        hostWindow.LocalScale = new Vector3(scale, scale, 1);
    }

    static float TopOf(CardPose card) => card.Position.Y + TableLayout.CardHeight / 2 * card.Scale;

    static Element Ranked(int id)
    {
        var card = GameUtils.GetCardById(id);
        return Area(
            CardRow.Of([id], 94).At(new Vector2(0.5f, 1), 0, -55),
            Text($"{CardUtils.CardPoint(card.PrintableRank, card.Suit == SuitType.Hearts)}", 28, Theme.Muted, FontWeight.ExtraBold)
                .Bottom(36));
    }
}
