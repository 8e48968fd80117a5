using Harbinet.FTUE;
using Harbinet.Home;

namespace Harbinet.MiniGames;

/// <summary>One mini-game in the hub. A cover lies over it until the first steps have come to it.</summary>
public sealed class MetagameUIContainer : Component
{
    public string ftueStepType = FirstStepIds.ShowMetagame;
    Transform metagameIconSocket = null!;
    SceneObject metagameCounterContainer = null!, metagameBlackOverlay = null!;
    TextLabel metagameTitle = null!, metagameCounter = null!, metagamePrize = null!;
    IMiniGameData? _data;

    public static Element Build(string color) => Area().With<MetagameUIContainer>(it => it.Transform.Build(
        HomeLook.Ground(color, new(0.5f, 0.6f), new(0.5f, 0.6f)),
        Point().At(new Vector2(0.5f), 0, 60).Do(built => it.metagameIconSocket = built.Transform),
        WhiteText("", 42).Bottom(56, 92, 24).Out<TextLabel>(label => it.metagameTitle = label),
        WhiteText("", 34).Bottom(48, 40, 24).Out<TextLabel>(label => it.metagamePrize = label),
        Badge("").Size(84, 54).At(Vector2.One, -30, -14).Do(built => it.metagameCounterContainer = built)
            .Out<TextLabel>(label => it.metagameCounter = label),
        Picture("ui/plate-dark", Color.White.WithAlpha(0.85f)).Fill().Hidden().Containing(Icon("icons/lock", 110).At(new Vector2(0.5f)))
            .Pressable(static () =>
                ServiceLocator.NavigationSystem.EnqueueNavigation("FTUEPanel", new FTUESceneContext("ftue_roadmap_metagame")))
            .Do(built => it.metagameBlackOverlay = built)
    )).Pressable<MetagameUIContainer>(static it => it.LoadScene());

    public void Fill(IMiniGameData data, bool first)
    {
        _data = data;
        Name = data.MetaGameTitleLocKey;
        metagameTitle.Text = data.MetaGameTitleLocKey.GetLocalization();
        var count = data.PlayReadyCounter();
        metagameCounterContainer.SetActive(count > 0);
        metagameCounter.Text = $"x{count}";
        CheckFTUE();
        metagameIconSocket.Clear();
        data.MetaGameIcon.At(new Vector2(0.5f)).Scaled(first ? 1.5f : 1)(metagameIconSocket);
    }

    public void FillMaxPrize(string value) => metagamePrize.Text = value;

    public void LoadScene()
    {
        if (!Tweens.IsTweening(Transform))
            Transform.TweenPunchScale(new Vector3(0.1f), 0.24).OnComplete(() => _data?.OnButtonPressed());
    }

    public void CheckFTUE()
    {
        if (ServiceLocator.ftueManager is not { completed: false } steps)
        {
            metagameBlackOverlay.SetActive(false);
            return;
        }

        steps.tutorialElementChanged -= CheckState;
        steps.tutorialElementChanged += CheckState;
        CheckState();
    }

    public void CheckState()
    {
        if (ServiceLocator.ftueManager is not { } steps)
            return;
        var isWaiting = steps.GetProgressElementState(ftueStepType) == ProgressionElement.ElementState.Waiting;
        metagameBlackOverlay.SetActive(isWaiting);
        if (isWaiting)
            metagameCounterContainer.SetActive(false);
    }

    protected override void OnDisable() => ServiceLocator.ftueManager?.tutorialElementChanged -= CheckState;
}

/// <summary>How many tickets and games the player owns, side by side.</summary>
public sealed class MetagamesUI : Component
{
    SceneObject ticketsArrowAnimator = null!, spinsArrowAnimator = null!;
    TextLabel ticketsCounter = null!, spinsCounter = null!;

    public static Element Build() => Driven<MetagamesUI>(static it => WideRow(Theme.GroupGap,
        Counter("icons/scratch-high", arrow => it.ticketsArrowAnimator = arrow, label => it.ticketsCounter = label),
        Counter("icons/red-or-black", arrow => it.spinsArrowAnimator = arrow, label => it.spinsCounter = label)));

    protected override void OnEnable()
    {
        var (tickets, games) = (ScratchTicketHelper.Instance.GetOwnedVG(), BlackOrRedHelper.Instance.OwnedInitialMatches);
        (ticketsCounter.Text, spinsCounter.Text) = ($"X{tickets}", $"X{games}");
        ticketsArrowAnimator.SetActive(tickets > 0);
        spinsArrowAnimator.SetActive(games > 0);
    }

    static Element Counter(string icon, Action<SceneObject> arrow, Action<TextLabel> label) => Pill("dark",
        Icon(icon, 64).At(new Vector2(0, 0.5f), 30),
        WhiteText("", 36).Fill(80, 0, 70, 0).Out(label),
        Icon("glyphs/arrow-right", 36, Theme.Sun).At(new Vector2(1, 0.5f), -30).Do(arrow));
}
