using Harbinet.Home;
using Harbinet.Social;
using Harbinet.Support;
using static Harbinet.Social.ChatMessageUtils;

namespace Harbinet.Club;

/// <summary>The foot of the club's chat, which also says what of it is shown.</summary>
public sealed class ClubChatKeyboardController : ChatKeyboardController
{
    public RectTransform filtersContainer = null!, filterArrow = null!;
    public ToggleGroup filterToggleGroup = null!;
    public List<ToggleFilter> filters = [];
    public TextLabel filterText = null!;

    public bool filtersOpen { get; private set; }

    /// <summary>The list needs all the room that there is beside the club.</summary>
    public override bool IsSliding => true;

    protected override ChatManager ChatManager => ServiceLocator.ClubChatManager;

    protected override string channelId => ServiceLocator.RuzuraDeze?.MyClub.id ?? "";

    static ClubReloadEvent ReloadEvent => ServiceLocator.ClubReloadEvent;

    public void SetToggleFilter(ToggleFilter filter)
    {
        ServiceLocator.ClubChatManager.SetFilter(filter.type);
        filterText.Text = filter.localization.PhraseName.GetLocalization();
    }

    public void OnFilterChanged(bool on)
    {
        if (!on)
            return;
        SetToggleFilter(filters.Find(static filter => filter.toggle.IsOn));
        ReloadEvent.RaiseEvent(ClubReloadEvent.Type.FilterChanged);
        CloseFiltersPanel();
    }

    public void SwapFiltersPanel()
    {
        if (filtersOpen)
            CloseFiltersPanel();
        else
            OpenFiltersPanel();
    }

    public void OpenFiltersPanel()
    {
        filtersOpen = true;
        filtersContainer.SceneObject.SetActive(true);
        Tweens.Kill(filterArrow);
        filterArrow.TweenRotation(180, 0.15).SetEase(emojiOpen);
        Tweens.Kill(filtersContainer);
        filtersContainer.TweenScale(Vector3.One, 0.15).SetEase(emojiOpen);
    }

    public void CloseFiltersPanel()
    {
        filtersOpen = false;
        Tweens.Kill(filterArrow);
        filterArrow.TweenRotation(0, 0.12).SetEase(emojiClose);
        Tweens.Kill(filtersContainer);
        filtersContainer.TweenScale(new Vector3(1, 0, 1), 0.12).SetEase(emojiClose)
            .OnComplete(() => filtersContainer.SceneObject.SetActive(false));
    }

    public override void OnChatPressed() => CloseOpenFilters();

    public override void OpenEmojiPanel()
    {
        CloseOpenFilters();
        base.OpenEmojiPanel();
    }

    public override void OnCloseButtonClicked()
    {
        CloseFiltersPanel();
        base.OnCloseButtonClicked();
    }

    /// <summary>Members play together by duels, so no button leads here.</summary>
    public static void OnCreateChallengePressed() => ToastManager.ShowLocalized("feature_temporary_blocked", ToastType.Info);

    public static void OpenDailyMessagePopup()
    {
        if (MigrationBlocker.IsGeneralBlocked)
            MigrationBlocker.BlockFeature();
        else
            ServiceLocator.NavigationSystem.EnqueueNavigation(ClubDailyMessagePopupController.SceneName);
    }

    public override bool IsUserBanned() => ServiceLocator.BanSystemDataModel.BanSystemData.IsBanned(BanType.Chat);

    public override void ShowUserBanInfo() => ShowBanInfo("report_chat_club");

    protected override void OnEnable()
    {
        base.OnEnable();
        for (var i = 0; i < filters.Count; i++)
            filters[i].toggle.SetIsOnWithoutNotify(i == 0);
        SetToggleFilter(filters[0]);
    }

    void CloseOpenFilters()
    {
        if (filtersOpen)
            CloseFiltersPanel();
    }
}
