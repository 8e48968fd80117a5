using System.Globalization;
using Harbinet.Home;
using Harbinet.Notifications;

namespace Zivazo;

/// <summary>The home's way to the pass: how many chests wait, else how far it is to the next step.</summary>
public sealed class HomeMonthlyPassButtonController : Component, INotificationSource
{
    public TextLabel pointsText = null!, monthlyPassLevel = null!;

    /// <summary>How far it is to the next step; only while no chest waits.</summary>
    public BarFillerV2 monthlyPassSlider = null!;

    /// <summary>A video would open a chest.</summary>
    public SceneObject advBalloon = null!;

    /// <summary>Behind the caption, while chests wait.</summary>
    public SceneObject orangeTint = null!;

    public Transform shineEffect = null!;

    /// <summary>Over the sign, until the player has got so far.</summary>
    public SceneObject lockSign = null!;

    public FeatureBlocker featureBlocker = null!;

    /// <summary>Counts, unseen, to the next step that time opens, or to the month's end.</summary>
    public TimerController alarm = null!;

    public event NotificationChanged? OnNotificationChanged;

    public NotificationType NotificationType => NotificationType.Count;

    /// <summary>New players are led to the pass by its own step, not by a number.</summary>
    public long NotificationCount => Pass.HasDoneTutorial ? Pass.OpenChests : 0;

    static MonthlyPassDataGetter Pass => ServiceLocator.MonthlyPassDataGetter;

    public void OnMonthlyPassButtonClicked()
    {
        if (featureBlocker.IsFeatureEnabled)
            ServiceLocator.NavigationSystem.NavigateImmediate(MonthlyPassSceneController.SceneName);
        else
            featureBlocker.ShowToast();
    }

    protected override void OnEnable()
    {
        Pass.DataReceivedEvent += Refresh;
        ListenWhileEnabled(alarm.OnEndTimer, static () => Pass.Renewal.FetchIfDue(static () => { }));
        Refresh();
    }

    protected override void OnDisable() => Pass.DataReceivedEvent -= Refresh;

    void Refresh()
    {
        var isOpen = featureBlocker.IsFeatureEnabled;
        // New players have enough to look at.
        GetComponent<HomeSlot>()!.IsShown = Pass.Initialized && (isOpen || ServiceLocator.ftueManager is not { completed: false });
        lockSign.SetActive(!isOpen);
        var hasChests = isOpen && NotificationCount > 0;
        orangeTint.SetActive(hasChests);
        pointsText.Color = hasChests ? Theme.OnSun : Color.White;
        shineEffect.Clear();
        if (hasChests)
            shineEffect.Build(HomeLook.Sparkles());
        var next = hasChests || !isOpen ? null : Pass.CurrentStep;
        pointsText.Shadow = next is null ? null : new TextShadow(Theme.Night);
        pointsText.Text = next is null ? "pass_short".GetLocalization() : $"{next.Progress}/{next.PointsRequired}";
        monthlyPassSlider.Transform.Parent!.SceneObject.SetActive(next is not null);
        monthlyPassLevel.Transform.Parent!.SceneObject.SetActive(next is not null);
        if (next is not null)
        {
            monthlyPassSlider.UpdateGraphic(next.Progress, Math.Max(1, next.PointsRequired));
            monthlyPassLevel.Text = (next.StepIndex + 1).ToString(CultureInfo.CurrentCulture);
        }

        if (Pass is { Initialized: true, MonthHasEnded: false })
            alarm.RingAt(Pass.NextChange);

        advBalloon.SetActive(isOpen && Pass.Steps.Any(static step => step.IsFreeStepUnblockable));
        OnNotificationChanged?.Invoke(NotificationType, isOpen ? NotificationCount : 0);
    }
}

sealed class PassHome : IHomeFeature
{
    public void AddTo(HomeParts home)
    {
        home.AddSideButton(HomeSide.Left, 20, parent =>
        {
            HomeMonthlyPassButtonController pass = null!;
            return HomeLook.SideButton("icons/pass-point", "pass_short".GetLocalization(), () => pass.OnMonthlyPassButtonClicked())
                .Named("monthly-pass").Do(built => pass = built.AddComponent<HomeMonthlyPassButtonController>(it =>
                {
                    it.alarm = built.AddComponent<TimerController>();
                    it.featureBlocker = built.AddComponent<FeatureBlocker>(static blocker => blocker.featureId = "monthlyPass");
                    var face = built.Transform.GetChild(0);
                    it.pointsText =
                        built.GetComponentsInChildren<TextLabel>(includeInactive: true).First(static text => text.Name == "Caption");
                    var pill = it.pointsText.Transform.Parent!;
                    pill.Build(
                        Picture("ui/pill-sun").Fill().Do(tint => it.orangeTint = tint),
                        ProgressBar(0, onDark: true, tint: Theme.MintUnderWhite).Fill()
                            .Do(bar => it.monthlyPassSlider = bar.GetComponentInChildren<BarFillerV2>(includeInactive: true)!));
                    it.pointsText.Transform.SetAsLastSibling();
                    // Behind the sign and its caption.
                    MonthlyPassButtonImageLoader.Build(112).At(new Vector2(0.5f, 1), 0, -64)(face).Transform.SiblingIndex = 1;
                    face.Build(
                        Point().At(new Vector2(0.5f, 1), 0, -64).Do(place => it.shineEffect = place.Transform),
                        Picture("ui/step-current").Size(50, 52).At(new Vector2(1, 0), -28, 62).Containing(
                            Text("", 24, Theme.OnSun, FontWeight.ExtraBold).Out<TextLabel>(level => it.monthlyPassLevel = level)));
                    it.lockSign = Icon("icons/lock", 60).At(new Vector2(0.5f, 1), 40, -96)(face);
                    it.advBalloon = Picture("ui/pill-sun").Size(76, 40).At(new Vector2(0.5f, 1), -44, -6)
                        .Containing(Icon("icons/video", 34).At(new Vector2(0.5f)))(face);
                })).WithBadge(Vector2.One, -24, -16)(parent);
        });
        home.AddCheck<MonthlyPassMonthOverAuthority>(CheckPlace.Home);
    }
}
