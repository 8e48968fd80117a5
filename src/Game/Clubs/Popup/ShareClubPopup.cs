using Harbinet.Players;
using Harbinet.Social;

namespace Harbinet.Club;

public sealed record ShareClubContext(string clubToShare) : ISceneContext;

public sealed class ShareClubSceneController : PopupSceneController
{
    public ShareClubPopupController friends = null!;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        if (context is ShareClubContext share)
            friends.Initialize(share.clubToShare).Forget();
        else
            ServiceLocator.NavigationSystem.NavigateBackImmediate();
    }
}

/// <summary>A friend to whom the club can be recommended.</summary>
public sealed class ShareClubData(RuzuraDeze user, Action<ShareClubData> onShared) : BaseScrollData
{
    public readonly RuzuraDeze user = user;
    public readonly Action<ShareClubData> onShared = onShared;

    /// <summary>Under way, so that a second click asks nothing.</summary>
    public bool isSharing;
}

/// <summary>The player's friends who aren't in the club.</summary>
public sealed class ShareClubPopupController : BaseTabController
{
    string? clubIdToShare;

    public Task Initialize(string clubIdToShare)
    {
        this.clubIdToShare = clubIdToShare;
        return Load();
    }

    public override async Task Load()
    {
        if (ServiceLocator.ClubManager.clubData is not { } club || club.id != clubIdToShare)
            return;
        var friends = await ServiceLocator.UserManager!.GetFriends(forceReload: false) ?? [];
        if (!this.IsPresent())
            return;
        scrollDataList =
            [.. friends.Where(friend => club.Find(friend.UserId) is null).Select(friend => new ShareClubData(friend, OnInviteShared))];
        Show();
    }

    public void OnInviteShared(ShareClubData row)
    {
        scrollDataList.Remove(row);
        // Another call may have run out of time meanwhile, which leads home.
        if (this.IsPresent())
            Show();
    }

    void Show()
    {
        if (!scrollDataList.Exists(static row => row is ShareClubData))
            scrollDataList = [new EmptyListData
            {
                key = "club_share_nobody",
                fontSize = 44,
                picture = "no-friends",
                descriptionKey = "club_share_nobody_hint"
            }];
        SetupScroll();
    }
}

public sealed class ShareClubViewCell : BaseScrollViewCell
{
    public ProfileFillerV2 profileFiller = null!;
    public TextLabel nameText = null!;

    ShareClubData? cachedData;

    public static Element Build() => Driven<ShareClubViewCell>(static cell => UserViewCell.PersonRow(
        static () => { }, portrait => cell.profileFiller = portrait, null,
        Text("", 32, weight: FontWeight.Bold, align: TextAlignment.CapitalLeft)
            .Fill(136, 14, 290, 14).Out<TextLabel>(label => cell.nameText = label),
        TealButton("club_share".GetLocalization(), cell.OnShareButtonPressed, "glyphs/share", 32).AsSwitch().Named("share").Size(250, 84)
            .At(new Vector2(1, 0.5f), -144, -2))).Layout(height: UserViewCell.RowHeight);

    public override void SetData(BaseScrollData data)
    {
        if (data is not ShareClubData row)
            return;
        cachedData = row;
        Name = row.user.Username;
        profileFiller.Show(row.user);
        nameText.ShowName(row.user, Theme.Ink);
    }

    public void OnShareButtonPressed()
    {
        if (cachedData is not { isSharing: false } row)
            return;
        row.isSharing = true;
        ServiceLocator.ClubManager.Share(row.user.UserId, () =>
        {
            PlayerToast.Info("club_shared", row.user.NameInText);
            row.onShared(row);
        }, () => row.isSharing = false);
    }
}

[Scene(SceneName)]
sealed class ShareClubPopup : PopupScene<ShareClubSceneController>
{
    public const string SceneName = "ShareClubPopup";

    protected override PopupShape? Shape => PopupShape.OfHeight(ScreenShape.IsLandscape ? 880 : 1200);

    protected override Element Content(ShareClubSceneController popup) => PopupPanel(
        "club_share_title".GetLocalization(), popup.Close, false,
        Driven<ShareClubPopupController>(friends =>
        {
            popup.friends = friends;
            return friends.RowList((typeof(ShareClubData), ShareClubViewCell.Build()), (typeof(EmptyListData), EmptyListViewCell.Build()));
        }).Fill(44, 44, 44, 104));
}
