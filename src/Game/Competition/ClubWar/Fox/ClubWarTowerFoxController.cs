using Harbinet.Home;
using Harbinet.TowerClubWar.Server;

namespace Harbinet.ClubWarTower;

/// <summary>The war's mascot: slides in from the side, says something in a balloon, and shows how he feels about it.</summary>
public sealed class ClubWarTowerFoxController : Component
{
    public enum FoxStatus
    {
        Happy = 0,
        Sad = 1,
        Matchmaking = 2,
        Idle = 3,
    }

    const string foxCannocchialeAnimation = "Matchmaking", foxHappyAnimation = "Happy", foxSadAnimation = "Sad", foxIdleAnimation = "Idle";

    /// <summary>Around the words of the balloon.</summary>
    static readonly Vector2 BalloonPadding = new(76, 20);

    const float LowestBalloon = 66;

    public RectTransform? foxSocket;
    public Vector2 foxHidePosition = new(-520, 0), foxShowPosition;
    public float foxHideDuration = 0.25f, foxShowDuration = 0.4f;
    public Animator? foxAnimator;
    public RectTransform balloonTransform = null!;
    public TextLabel balloonText = null!;
    public float balloonShowDuration = 0.25f, balloonPopAmount = 0.08f, balloonHideDuration = 0.12f, balloonWidth = 620;

    string currentPhrase = "";
    bool foxShow, balloonShow, _isInit;

    /// <summary>His feet stand in the middle of the element's lower edge. The balloon is placed by the screen.</summary>
    public static Element Build(Element balloon, float scale) => Driven<ClubWarTowerFoxController>(fox => Area(
        Area(FoxSquire.Build().At(new Vector2(0.5f, 0)).Scaled(scale).Out<Animator>(animator => fox.foxAnimator = animator))
            .Do(socket => fox.foxSocket = socket.RectTransform),
        balloon.Do(built => (fox.balloonTransform, fox.balloonText) =
            (built.RectTransform!, built.GetComponentInChildren<TextLabel>(includeInactive: true)!))));

    /// <summary>As large as its words, with its tail towards a fox at its left upright and below it across.</summary>
    /// <param name="isBesideHim">The tail points to the left across, too.</param>
    public static Element SpeechBalloon(bool isBesideHim = false) => Balloon("left", hot: false,
            Text("", 28, weight: FontWeight.ExtraBold, wrap: true).Out<TextLabel>(static words => words.AutoSize = false))
        .Containing(Picture("ui/balloon-tail-down").Named("Tail down").At(new Vector2(0.5f, 0), 0, 5).Hidden())
        .Size(400, 90).Shaped((balloon, isWide) => Speech.PointLeftOrDown(balloon, isWide && !isBesideHim)).Named("speech").Hidden();

    /// <summary>The model may bring a fox of its own.</summary>
    public void Init(IClubWarDataModel dataModel)
    {
        if (_isInit || dataModel.FoxTemplate is not { } template || foxAnimator is null)
            return;
        _isInit = true;
        var former = foxAnimator.SceneObject;
        var next = template(former.Transform.Parent!);
        next.RectTransform!.AnchorMin = next.RectTransform.AnchorMax = former.RectTransform!.AnchorMin;
        (next.RectTransform.AnchoredPosition, next.Transform.LocalScale) =
            (former.RectTransform.AnchoredPosition, former.Transform.LocalScale);
        Destroy(former);
        foxAnimator = next.GetComponentInChildren<Animator>(includeInactive: true);
    }

    /// <param name="foxPhrase">Without one he says nothing.</param>
    /// <param name="localize">Whether the phrase is a key.</param>
    /// <param name="forcePop">The balloon pops up again though it says the same.</param>
    public void ShowFox(string? foxPhrase, bool localize = true, float delay = 0, bool forcePop = false)
    {
        if (foxSocket is null)
            return;
        SlideIn(delay, () =>
        {
            if (foxPhrase is not null)
                ShowBalloon(foxPhrase, localize, forcePop);
        });
    }

    public void ShowFoxForced() => SlideIn(0, ShowBalloonForced);

    public void HideFox()
    {
        if (foxSocket is null)
            return;
        if (foxShow)
            foxSocket.AnchoredPosition = foxShowPosition;
        Slide(foxHidePosition, foxHideDuration, Ease.InCubic);
        HideBalloon();
        foxShow = false;
    }

    public void ShowBalloon(string foxPhraseKey, bool localize = true, bool forcePop = false)
    {
        var text = localize ? foxPhraseKey.GetLocalization() : foxPhraseKey;
        balloonText.Text = text;
        FitBalloon();
        if (text != currentPhrase || forcePop && !balloonShow)
            balloonTransform.Pop(balloonPopAmount, balloonShowDuration);
        (balloonShow, currentPhrase) = (true, text);
    }

    public void ShowBalloonForced()
    {
        FitBalloon();
        balloonTransform.Pop(balloonPopAmount, balloonShowDuration);
    }

    public void WidenBalloon(float width)
    {
        balloonWidth = width;
        if (balloonShow)
            FitBalloon();
    }

    public void HideBalloon()
    {
        Tweens.Kill(balloonTransform);
        balloonTransform.TweenScale(new Vector3(0, 0, 1), balloonHideDuration)
            .OnComplete(() => balloonTransform.SceneObject.SetActive(false));
        balloonShow = false;
    }

    public void SetFoxAnimation(FoxStatus status) => foxAnimator?.SetTrigger(status switch
    {
        FoxStatus.Happy => foxHappyAnimation,
        FoxStatus.Sad => foxSadAnimation,
        FoxStatus.Matchmaking => foxCannocchialeAnimation,
        _ => foxIdleAnimation,
    });

    public void OnTowerSelected() => HideBalloon();

    protected override void OnStart()
    {
        if (foxSocket is not null && !Tweens.IsTweening(foxSocket))
            foxSocket.AnchoredPosition = foxShow ? foxShowPosition : foxHidePosition;
    }

    /// <summary>A balloon that was on its way out is whole again.</summary>
    void FitBalloon()
    {
        Tweens.Kill(balloonTransform);
        balloonTransform.SceneObject.SetActive(true);
        balloonTransform.LocalScale = Vector3.One;
        var room = balloonWidth - BalloonPadding.X;
        balloonTransform.SizeDelta =
            new Vector2(MathF.Min(room, balloonText.PreferredWidth + 2) + BalloonPadding.X, balloonTransform.SizeDelta.Y);
        balloonTransform.SizeDelta =
            balloonTransform.SizeDelta with { Y = MathF.Max(LowestBalloon, balloonText.PreferredHeight + BalloonPadding.Y) };
    }

    void SlideIn(float delay, Action arrived)
    {
        if (!foxShow)
            foxSocket!.AnchoredPosition = foxHidePosition;
        foxShow = true;
        Slide(foxShowPosition, foxShowDuration, Ease.OutCubic).SetDelay(delay).OnComplete(arrived);
    }

    Tween Slide(Vector2 end, float seconds, Ease ease)
    {
        Tweens.Kill(foxSocket!);
        return foxSocket!.TweenAnchorPosition(end, seconds).SetEase(ease);
    }
}
