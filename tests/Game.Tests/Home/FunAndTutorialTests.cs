using Harbinet.Engine;
using Harbinet.Home;
using Harbinet.Notifications;
using Harbinet.Tools;
using Harbinet.Ui;

namespace Harbinet.Tests.Home;

public sealed class FunAndTutorialTests
{
    [Fact]
    public void SectionsGoByPlaceThenLockThenCountThenPriority()
    {
        using var rig = new GameRig(
            new() { Player = player => HomeRig.SetFirstSteps(player, 1, "ShowHome", "ShowMetagame", "FinalPrize") });
        FunSection[] sections =
        [
            Section("locked", 9, lockedBy: "ShowMetagame"), Section("plain", 1),
            Section("important", 1, priority: FunSectionPriority.ClubWar),
            Section("busy", 2), Section("top", 0, ForceFunSectionPosition.Top), Section("closed", 3, isActive: false),
        ];
        Assert.Equal(["top", "busy", "important", "plain", "locked"], FunSceneController.InOrder(sections).Select(section => section.Name));
    }

    [Fact]
    public void TheChampionshipsHintHasItsWordsAgainAfterAPopupOverIt()
    {
        using var rig = new GameRig(
            new() { Size = (540, 960), MeetsChampionship = true, Player = static player => player.Data.Set("tableUnlockPoints", 12) });
        rig.Run(2);
        rig.Tap("continue");
        rig.Run(1);
        rig.Tap("continue");
        rig.Run(1);
        Assert.True(BalloonSystem.BalloonManager.IsOpen);
        rig.Open("RaceInfoPopup");
        rig.Run(1);
        rig.Back();
        rig.Run(1);
        Assert.True(BalloonSystem.BalloonManager.IsOpen);
    }

    [Fact]
    public void ThePassesTourHasItsWordsAgainAfterAPopupOverIt()
    {
        using var rig = new GameRig(new() { Player = static player => player.Data.Set("tableUnlockPoints", 12) });
        rig.Open("MonthlyPassV2Panel");
        rig.Run(2);
        rig.Tap("rules");
        rig.Run(1);
        rig.Back();
        rig.Run(1);
        Assert.True(BalloonSystem.BalloonManager.IsOpen);
    }

    [Fact]
    public void TheCastleComesWithASectionCountsForAllAndItsBubbleGoesWithTheLastNotification()
    {
        using var rig = new GameRig(new() { Player = static player => player.Wallet.Add("ScratchTicketLow", 4, "test") });
        Assert.True(rig.Find("castle").GetComponent<HomeSlot>()!.IsShown);
        var canvas = ScreenScene.BuildCanvas("Grounds", 0, FunHomeButton.Build(holder =>
        {
            holder.AddComponent<CountedSection>(it => it.count = 2);
            holder.AddComponent<CountedSection>(it => (it.count, it.isActive) = (4, false));
            holder.AddComponent<MinigamesFunSection>();
        }));
        rig.Run(1);
        Assert.True(rig.Shows("bubble"));
        Assert.Equal("3", canvas.GetComponentInChildren<NotificationController>()!.countText.Text);

        var section = canvas.GetComponentInChildren<CountedSection>()!;
        section.count = 0;
        section.OnSectionStateChanged();
        Assert.False(rig.Shows("bubble"));
    }

    static FunSection Section(
        string name, int count, ForceFunSectionPosition place = ForceFunSectionPosition.Middle, FunSectionPriority priority = default,
        string lockedBy = "", bool isActive = true) =>
        new SceneObject(name).AddComponent<CountedSection>(it =>
        {
            it.count = count;
            it.isActive = isActive;
            it.forceFunSectionPosition = place;
            it.sectionData = new() { priority = priority, ftueMissionIdToUnlock = lockedBy };
        });

    sealed class CountedSection : FunSection
    {
        public int count;
        public bool isActive = true;

        public override bool IsLoaded => true;
        public override bool IsActive => isActive;

        public override int GetNotificationCount() => count;

        public override IReadOnlyList<HomeNotificationInfo> GetNotifications() =>
            count > 0 ? [new(this, "fun_new", null, NotificationPriority.ClubWarNew)] : [];

        public override void OnSectionPressed() { }
    }
}
