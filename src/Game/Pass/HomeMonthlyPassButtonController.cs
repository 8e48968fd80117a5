using System.Numerics;
using Harbinet.Engine;
using Harbinet.Events;
using Harbinet.Home;
using Harbinet.Notifications;
using Harbinet.Ui.Kit;
using static Harbinet.Ui.Kit.Kit;

namespace Zivazo;

/// <summary>The home's way to the pass: how many chests wait, else how far it is to the next step.</summary>
public sealed class HomeMonthlyPassButtonController : Component, INotificationSource
{
    const string Switch = "monthlyPass";

    public TextLabel pointsText = null!;

    /// <summary>A video would open a chest.</summary>
    public SceneObject advBalloon = null!;

    public event NotificationChanged? OnNotificationChanged;

    public NotificationType NotificationType => NotificationType.Count;

    /// <summary>New players are led to the pass by its own step, not by a number.</summary>
    public long NotificationCount => Pass.HasDoneTutorial ? Pass.OpenChests : 0;

    static MonthlyPassDataGetter Pass => ServiceLocator.MonthlyPassDataGetter;

    public void OnMonthlyPassButtonClicked() => ServiceLocator.NavigationSystem.NavigateImmediate(MonthlyPassSceneController.SceneName);

    protected override void OnEnable()
    {
        Pass.DataReceivedEvent += Refresh;
        Refresh();
    }

    protected override void OnDisable() => Pass.DataReceivedEvent -= Refresh;

    void Refresh()
    {
        GetComponent<HomeSlot>()!.IsShown = Pass.Initialized && ServiceLocator.FeatureBlockModel.IsFeatureEnabled(Switch);
        pointsText.Text = NotificationCount == 0 && Pass.CurrentStep is { } step && step.Progress < step.PointsRequired
            ? $"{step.Progress}/{step.PointsRequired}"
            : "pass_short".GetLocalization();
        advBalloon.SetActive(Pass.Steps.Any(static step => step.IsFreeStepUnblockable));
        OnNotificationChanged?.Invoke(NotificationType, NotificationCount);
    }
}

sealed class PassHome : IHomeFeature
{
    public void AddTo(HomeParts home)
    {
        home.AddSideButton(HomeSide.Left, 20, parent =>
        {
            HomeMonthlyPassButtonController pass = null!;
            return HomeLook.SideButton("icons/pass-point", "pass_short".GetLocalization(), () => pass.OnMonthlyPassButtonClicked()).Named("monthly-pass")
                .Do(built => pass = built.AddComponent<HomeMonthlyPassButtonController>(it =>
                {
                    it.pointsText = built.GetComponentsInChildren<TextLabel>(includeInactive: true).First(static text => text.Name == "Caption");
                    it.advBalloon = Picture("ui/pill-sun").Size(76, 40).At(new Vector2(0.5f, 1), -44, -6)
                        .Containing(Icon("icons/video", 34).At(new Vector2(0.5f)))(built.Transform.GetChild(0));
                })).WithBadge(Vector2.One, -24, -16)(parent);
        });
        home.AddCheck<MonthlyPassMonthOverAuthority>(CheckPlace.Home);
    }
}
