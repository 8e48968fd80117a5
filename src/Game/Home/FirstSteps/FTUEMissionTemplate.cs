using Harbinet.Economy;
using Harbinet.Home;
using Harbinet.TweenLibrary;
using static Harbinet.FTUE.ProgressionElement;

namespace Harbinet.FTUE;

/// <summary>One mission of the roadmap: its number on the rail, and a card that leads to it while it is the player's turn.</summary>
public sealed class FTUEMissionTemplate : Component
{
    public const float Height = 146;
    public const float Gap = 18;

    /// <summary>From the left: the middle of the rail, and the edge of the cards.</summary>
    public const float Rail = 66, Indent = 140;

    /// <summary>What stands at the right of a card: the state, and below it what the step pays.</summary>
    const float StateX = -112, StateY = 17, PayY = -46;

    const int Sparks = 10;
    const float SparkSeconds = 1;

    public ElementState missionState;

    RectTransform card = null!;
    Image background = null!, missionIcon = null!, missionBar = null!;
    TextLabel missionText = null!, hint = null!;
    CheckpointUI checkpoint = null!;
    SceneObject glowCheckpoint = null!, currentMissionParticles = null!;
    UITweenScale tweenScale = null!;

    public static Element Build() => Area().Layout(height: Height).With<FTUEMissionTemplate>(static it => it.Transform.Build(
        // The rail, from the edge of this number up to that of the next.
        Kit.Fill(Color.Hex("D9C49B")).Size(26, Height + Gap - 84).At(new Vector2(0, 0.5f), Rail, 38, new Vector2(0.5f, 0))
            .Containing(Kit.Fill(Theme.Mint).Fill(3, 0, 3, 0)
                .Out<Image>(bar => (it.missionBar, bar.RectTransform.AnchorMax) = (bar, new Vector2(1, 0)))),
        Picture("ui/glow").Size(210, 210).At(new Vector2(0, 0.5f), Rail).Hidden().Do(built => it.glowCheckpoint = built),
        CheckpointUI.Build().At(new Vector2(0, 0.5f), Rail).Out<CheckpointUI>(number => it.checkpoint = number),
        Area(
            Picture("ui/well").Fill().Out<Image>(well => it.background = well),
            Icon("home/mission-home", 116).At(new Vector2(0, 0.5f), 86).Out<Image>(icon => it.missionIcon = icon),
            Text("", 38, weight: FontWeight.ExtraBold, align: TextAlignment.CapitalLeft)
                .Fill(168, 70, 210, 22).Out<TextLabel>(label => it.missionText = label),
            Text("", 28, Theme.Muted, align: TextAlignment.CapitalLeft).Fill(168, 26, 210, 80).Out<TextLabel>(label => it.hint = label),
            Point().At(new Vector2(0, 0.5f), 86).Hidden().Do(built => it.currentMissionParticles = built)
        ).Fill(Indent).Scaled(0).Do(built => (it.card, it.tweenScale) = (built.RectTransform!, AddPop(built, 1)))));

    public void Fill(int index, FTUERoadmapItemConfig item, ElementState state, string prize)
    {
        (Name, missionState) = (item.id, state);
        missionIcon.Sprite = Sprites.Find($"home/{item.icon}");
        missionIcon.Enabled = missionIcon.Sprite is not null;
        (missionText.Text, hint.Text) = (item.locKey.GetLocalization() ?? "MISSION_TEXT", $"{item.locKey}_hint".GetLocalization() ?? "");
        checkpoint.Init(index, isCurrent: state == ElementState.InProgress);
        card.Build(Row(14, PrizeLine.Of(prize, 28, state == ElementState.Completed ? Theme.Gain : Theme.Muted)).Size(200, 38)
            .At(new Vector2(1, 0.5f), StateX, PayY));
        AssignMissionState(item.scene);
    }

    public void Pop()
    {
        if (missionState == ElementState.InProgress)
        {
            currentMissionParticles.SetActive(true);
            currentMissionParticles.Transform.Build(HomeLook.Sparkles());
        }

        card.LocalScale = new Vector3(0.86f, 0.86f, 1);
        tweenScale.ForcePlaySequence();
        checkpoint.Pop();
    }

    public void CLickedMissionPop() => card.TweenPunchScale(new Vector3(0.05f, 0.05f, 0), 0.4, vibrations: 0, elasticity: 0);

    /// <summary>Marks the number as done and fills the bar up to the next one.</summary>
    public Tween ActivateSlider()
    {
        checkpoint.SetCompleted();
        var bar = missionBar.RectTransform;
        return Tweens.To(() => bar.AnchorMax, end => bar.AnchorMax = end, Vector2.One, 0.28).SetTarget(bar);
    }

    /// <summary>Stars fly off the number of the step that was done last, and it goes on shining.</summary>
    public void PopParticles()
    {
        glowCheckpoint.SetActive(true);
        for (var i = 0; i < Sparks; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * (i + 0.5f) / Sparks);
            var spark = Icon("ui/confetti-star", i % 2 == 0 ? 34 : 24, Theme.Candle)(checkpoint.Transform);
            spark.RectTransform!.TweenAnchorPosition(new Vector2(cos, sin) * 96, SparkSeconds).SetEase(Ease.OutCubic);
            spark.Transform.TweenScale(0, SparkSeconds).SetEase(Ease.InCubic).OnComplete(() => Destroy(spark));
        }
    }

    public void ShowToast() => ToastManager.ShowLocalized("ftue_toast_mission_locked", ToastType.Info);

    internal static UITweenScale AddPop(SceneObject target, float scale) => target.AddComponent<UITweenScale>(it => it.uiTweenSequence =
        new(TweenActivationEvent.Custom, new UITweenScaleData(0.28f, AnimationCurve.Of(Ease.OutBack), finalScale: new(scale))));

    void AssignMissionState(string scene)
    {
        var right = new Vector2(1, 0.5f);
        if (missionState == ElementState.Completed)
        {
            card.Build(Icon("glyphs/check", 58, Theme.Gain).At(right, StateX, StateY));
        }
        else if (missionState == ElementState.Waiting)
        {
            (missionText.Color, missionIcon.Color) = (Theme.Muted, Color.White.WithAlpha(0.55f));
            card.SceneObject.Adjust(it =>
                it.Containing(Icon("glyphs/lock", 54, Color.Hex("B9A27A")).At(right, StateX, StateY)).Pressable(ShowToast));
        }
        else
        {
            background.Sprite = Sprites.Get("ui/well-chosen");
            if (scene == "")
                return;
            card.SceneObject.Adjust(it => it.Pressable().With<LoadSceneButton>(way => way.sceneName = scene));
            card.Build(SunButton("ftue_go".GetLocalization(), card.GetComponent<LoadSceneButton>()!.LoadScene, size: 38)
                .Named("go").Size(176, 84).At(right, StateX, StateY));
        }
    }
}

/// <summary>A mission's number on the rail: cream while it waits, sunny in its turn, teal when done.</summary>
public sealed class CheckpointUI : Component
{
    Image checkpointBackgroundImage = null!;
    TextLabel checkpointText = null!;
    UITweenScale tweenScale = null!;

    public int Index { get; private set; }

    public static Element Build() => Area().Size(82, 87).Scaled(0).With<CheckpointUI>(static it => it.Transform.Build(
        Around("ui/shadow-round", 0.4f, 0.5f),
        Picture("ui/round-cream").Fill().Out<Image>(disc => it.checkpointBackgroundImage = disc),
        Text("", 36, Theme.Muted, FontWeight.ExtraBold).Fill(bottom: 6).Out<TextLabel>(label => it.checkpointText = label)));

    public void Init(int index, bool isCurrent)
    {
        (Index, checkpointText.Text) = (index, $"{index + 1}");
        tweenScale = FTUEMissionTemplate.AddPop(SceneObject, isCurrent ? 1.16f : 1);
        if (isCurrent)
            (checkpointBackgroundImage.Sprite, checkpointText.Color) = (Sprites.Get("ui/round-sun"), Theme.OnSun);
    }

    public void Pop() => tweenScale.ForcePlaySequence();

    public void SetCompleted() => (checkpointBackgroundImage.Sprite, checkpointText.Color) = (Sprites.Get("ui/round-teal"), Color.White);
}
