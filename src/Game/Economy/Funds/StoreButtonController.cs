using Harbinet.Home;
using Harbinet.Notifications;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Store.StoreV3;
using Harbinet.Zivazo.InsufficientFunds;
using R3;
using Zivazo.StoreV2;

namespace Harbinet.Economy;

/// <summary>The store's button in the menu. It wears a gift while the free chest is ready, and a video while that can be hurried.</summary>
public sealed class StoreButtonController : MenuButton
{
    SceneObject? giftShop;
    SceneObject? videoBalloon;
    IDisposable? changes;

    public override string SceneName => StorePanelControllerV3.SceneName;

    public override NotificationType NotificationType => NotificationType.OnOff;

    public override long NotificationCount => GetChestState == ChestState.Ready ? 1 : 0;

    public ChestState GetChestState => FreeChest.State(isReducibleAtFirst: false);

    public override void Open() => NavigateToStore();

    public override void Enlage()
    {
        base.Enlage();
        if (giftShop is not null && !Tweens.IsTweening(giftShop.Transform))
            giftShop.Transform.TweenPunchRotation(new Vector3(0, 0, 14), 0.6f, 6);
    }

    public override void OnShow()
    {
        giftShop ??= Beside(Icon("icons/gift", 52));
        videoBalloon ??= Beside(Icon("icons/video", 46));
        giftShop.SetActive(GetChestState == ChestState.Ready);
        videoBalloon.SetActive(GetChestState == ChestState.ReducibleTime);
        FreeChest.NoteReminder();
        RaiseNotificationChanged();
    }

    public void NavigateToStore()
    {
        if (Services.GetIfExists<ISorvelPurchasing>() is not { } purchasing)
        {
            ToastManager.ShowLocalized("store_button_not_loaded", ToastType.Error);
            return;
        }

        var target = purchasing.GetContainersCached("Home", "Store").Any() ? new StoreTargetSection(SectionType.OFFER)
            : GetChestState == ChestState.Ready ? new StoreTargetSection(SectionType.FREECHEST)
            : null;
        ServiceLocator.NavigationSystem.NavigateImmediate(SceneName, target);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        changes = FreeChest.Changes.Subscribe(_ => OnShow());
    }

    protected override void OnDisable()
    {
        changes?.Dispose();
        base.OnDisable();
    }

    SceneObject Beside(Element sign) => sign.In(new(0.5f, 1, -56, -36), new(0.5f, 1, -50, -28, 0.8f)).OutsideLayout()(Transform);
}

sealed class EconomyHome : IHomeFeature
{
    public void AddTo(HomeParts home)
    {
        home.AddMenuButton<StoreButtonController>(10, "glyphs/store", "store_menu_button");
        home.AddSideButton(HomeSide.Right, 50, BankruptHomeButton.Button);
        home.AddCheck<HelpSystemAuthority>(CheckPlace.Home);
    }
}
