using System.Numerics;
using Harbinet.Engine;
using Harbinet.Ui.Kit;
using Zivazo;
using static Harbinet.Ui.Kit.Kit;

namespace ZivazoV2;

/// <summary>One team on the end-of-match panel: its players and its score, with a crown for the winners.</summary>
public sealed class EndMatchTeamContainer : Component
{
    const double FadeTime = 0.25;
    const double CountTime = 0.9;

    CanvasGroup group = null!;
    TextLabel scoreText = null!;
    SceneObject crown = null!;

    public static Element Build(bool isMyTeam, SeatView first, SeatView second, Action<EndMatchTeamContainer> take) => parent =>
    {
        var built = Area().Named(isMyTeam ? "our-team" : "their-team")(parent);
        take(built.AddComponent<EndMatchTeamContainer>(it => built.Transform.Build(
            TeamPanel(isMyTeam,
                WhiteText((isMyTeam ? "us" : "them").GetLocalization(), Theme.BodyText).Top(40, 14),
                Player(first, 0.27f, isMyTeam),
                Player(second, 0.73f, isMyTeam),
                WhiteText("0", 76).Bottom(84, 18).Named(isMyTeam ? "our-total" : "their-total").Out<TextLabel>(label => it.scoreText = label)),
            Icon("icons/crown", 108).Turned(isMyTeam ? 16 : -16).At(new Vector2(isMyTeam ? 0.04f : 0.96f, 0.98f)).Hidden().Do(icon => it.crown = icon))));
        return built;
    };

    static Element Player(SeatView seat, float x, bool isMyTeam) => Area(
        Around("ui/shadow-round", 0.6f, 0.5f),
        Picture("portraits/bob").Fill().Do(built => built.GetComponent<Image>()!.Sprite = seat.Portrait),
        Picture($"ui/{(isMyTeam ? "ring-gold" : "ring-cream")}").Inset(-9.6f),
        WhiteText(seat.PlayerName, Theme.BodyText, FontWeight.Bold).Size(188, 66).At(new Vector2(0.5f, 0), 0, -34).Do(MakeRoomForLongNames)).Size(120, 120).At(new Vector2(x, 1), 0, -116);

    static void MakeRoomForLongNames(SceneObject built)
    {
        var label = built.GetComponent<TextLabel>()!;
        (label.MinSize, label.Wrapping, label.RichText) = (20, true, false);
    }

    protected override void OnWakeUp() => group = SceneObject.AddComponent<CanvasGroup>();

    /// <summary>The players take their places; the score is still to come.</summary>
    public void InitContainer(double delay)
    {
        group.Alpha = 0;
        group.TweenFade(1, FadeTime).SetDelay(delay);
        Transform.LocalScale = new Vector3(0.8f, 0.8f, 1);
        Transform.TweenScale(Vector3.One, FadeTime * 1.4).SetDelay(delay).SetEase(Ease.OutBack);
    }

    /// <summary>The score counts up; gives the tween that ends with it.</summary>
    public Tween Fill(bool isWinner, int score, double delay)
    {
        return scoreText.TweenNumber(0, score, CountTime).SetDelay(delay).OnComplete(() =>
        {
            crown.SetActive(isWinner);
            if (isWinner)
                crown.Transform.TweenPunchScale(new Vector3(0.4f, 0.4f, 0), 0.4);
            scoreText.Transform.TweenPunchScale(new Vector3(0.2f, 0.2f, 0), 0.3);
        });
    }
}
