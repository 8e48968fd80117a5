using Harbinet.Players;

namespace ZivazoV2;

/// <summary>One team on the end-of-match panel: its players and its score, with crowns for the winners.</summary>
public sealed class EndMatchTeamContainer : Component
{
    const string US = "us", THEM = "them";
    const double fadeDuration = 0.25;
    const double textDuration = 0.9;

    static readonly Color winnerTextColor = Color.Hex("FFD966");

    readonly List<SceneObject> crowns = [];
    TextLabel teamNameText = null!;
    TextLabel scoreText = null!;

    public sealed record Member(string Name, Sprite? Picture, int? Grade, bool IsComputer);

    /// <summary>Upright the score stands below the players; across it stands beside them, facing the other team's.</summary>
    public static Element Build(bool isMyTeam, Member first, Member second) => Area().Named(isMyTeam ? "our-team" : "their-team")
        .With<CanvasGroup>().With<EndMatchTeamContainer>(it =>
        {
            var (players, score) = isMyTeam ? (0.31f, 0.76f) : (0.69f, 0.24f);
            it.Transform.Build(TeamPanel(isMyTeam,
                WhiteText((isMyTeam ? US : THEM).GetLocalization(), Theme.BodyText).Size(170, 40)
                    .In(new(0.5f, 1, 0, -34), new(score, 0.5f, 0, 56)).Out<TextLabel>(label => it.teamNameText = label),
                it.Player(first, isMyTeam, side: -1).In(new(0.27f, 1, 0, -116), new(players, 1, -82, -92)),
                it.Player(second, isMyTeam, side: 1).In(new(0.73f, 1, 0, -116), new(players, 1, 82, -92)),
                WhiteText("0", 76).Size(170, 84).In(new(0.5f, 0, 0, 60), new(score, 0.5f, 0, -10))
                    .Named(isMyTeam ? "our-total" : "their-total").Out<TextLabel>(label => it.scoreText = label)));
        });

    Element Player(Member member, bool isMyTeam, int side) => Area(
        Around("ui/shadow-round", 0.6f, 0.5f),
        Picture("portraits/default").Fill().Out<Image>(image => image.Sprite = member.Picture ?? image.Sprite),
        Picture($"ui/{(isMyTeam ? "ring-gold" : "ring-cream")}").Inset(-9.6f),
        member.Grade is { } grade ? PlayerParts.GradeShield(grade, 60).At(new Vector2(1, 0), -6, 16) : Area(),
        member.IsComputer ? PlayerParts.ComputerSign(46).At(Vector2.Zero, 6, 16) : Area(),
        Icon("icons/crown", 76).Turned(-24 * side).At(new Vector2(0.5f, 1), 40 * side, 4).Named("crown").Hidden().Do(crowns.Add),
        WhiteText(member.Name, Theme.BodyText, FontWeight.Bold).Verbatim().Size(156, 66).At(new Vector2(0.5f, 0), 0, -44)
            .Out<TextLabel>(static label => (label.MinSize, label.Wrapping) = (20, true))).Size(120, 120);

    /// <summary>The players take their places; the score is still to come.</summary>
    public void InitContainer(double delay)
    {
        var group = GetComponent<CanvasGroup>()!;
        group.Alpha = 0;
        group.TweenFade(1, fadeDuration).SetDelay(delay);
        Transform.LocalScale = new Vector3(0.8f, 0.8f, 1);
        Transform.TweenScale(Vector3.One, fadeDuration * 1.4).SetDelay(delay).SetEase(Ease.OutBack);
    }

    /// <summary>The score counts up; gives the tween that ends with it.</summary>
    public Tween Fill(bool isWinner, int score, double delay) =>
        scoreText.TweenNumber(0, score, textDuration).SetDelay(delay).OnComplete(() =>
        {
            scoreText.Transform.TweenPunchScale(new Vector3(0.2f, 0.2f, 0), 0.3);
            if (!isWinner)
                return;
            teamNameText.Color = scoreText.Color = winnerTextColor;
            foreach (var crown in crowns)
            {
                crown.SetActive(true);
                crown.Transform.TweenPunchScale(new Vector3(0.4f, 0.4f, 0), 0.4);
            }
        });
}
