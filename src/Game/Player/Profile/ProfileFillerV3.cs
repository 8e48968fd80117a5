using Harbinet.Club;
using ZivazoV2;

namespace Harbinet.Players;

/// <summary>Fills another player's profile. What can be done about that player stands in the other part of this class.</summary>
public sealed partial class ProfileFillerV3 : Component
{
    const int LongestName = 18;
    const int LongestClubName = 20;

    /// <summary>Set at the table only.</summary>
    public OtherProfilePanelManager? otherProfileGameManager;

    public CanvasGroup mainCanvasGroup = null!;
    public ReportPopupController reportController = null!;
    public BaseProfileTab[] profileTabs = [];
    public ProfileFillerV2 profileFiller = null!;
    public DivisionCockadeFiller gradeShield = null!;
    public ClubIconFiller clubIconFiller = null!;
    public OnlineStatusRenderer presence = null!;
    public TextLabel username = null!, gradeName = null!, clubName = null!;
    public SceneObject computerSign = null!, notInClubImage = null!, previousSceneButton = null!, closeButton = null!;

    RuzuraDeze otherUser = new();
    /// <summary>Whether the menu leads to the player's club.</summary>
    public bool displayClubButton = true;

    string? previousScene;
    ISceneContext? previousSceneContext;

    bool IsInMatch => otherProfileGameManager is not null;

    static INavigationSystem Navigation => ServiceLocator.NavigationSystem;

    public void Fill(RuzuraDeze user, string? previousScene = null, ISceneContext? previousSceneContext = null)
    {
        (otherUser, this.previousScene, this.previousSceneContext) = (user, previousScene, previousSceneContext);
        FillProfile();
        SetUser(user);
    }

    /// <summary>A computer player. Of one who wasn't met lately there is nothing but the name.</summary>
    public void Fill(string fakeUserName, string? previousScene, ISceneContext? previousSceneContext)
    {
        var met = LastPlayersHandler.GetLastPlayerList(ServiceLocator.UserId ?? "").Find(player => player.userName == fakeUserName)
            ?? new() { division = 1 };
        Fill(new RuzuraDeze { Username = fakeUserName, Coins = met.coins, Division = met.division, Grade = met.grade },
            previousScene, previousSceneContext);
    }

    public void SetUser(RuzuraDeze user)
    {
        foreach (var tab in profileTabs)
            tab.UserToDisplay = user;
    }

    public void OnBackButtonClicked()
    {
        if (otherProfileGameManager is { } panel)
            panel.OnExitPressed();
        else
            GetComponentInParent<BaseSceneController>()!.Close();
    }

    public void NavigateToPreviousScene()
    {
        if (string.IsNullOrEmpty(previousScene))
            OnBackButtonClicked();
        else
            Navigation.NavigateImmediate(previousScene, previousSceneContext);
    }

    /// <summary>The report takes the profile's place, and gives it back.</summary>
    public void FakeNavigationToReportPopup()
    {
        mainCanvasGroup.BlocksRaycasts = mainCanvasGroup.Interactable = false;
        mainCanvasGroup.TweenFade(0, 0.15);
        mainCanvasGroup.Transform.TweenScale(0.5f, 0.15).OnComplete(() => reportController.Init(otherUser, FakeNavigationBack, IsInMatch));
    }

    public void FakeNavigationBack()
    {
        mainCanvasGroup.BlocksRaycasts = mainCanvasGroup.Interactable = true;
        mainCanvasGroup.TweenFade(1, 0.25);
        mainCanvasGroup.Transform.TweenScale(Vector3.One, 0.25);
    }

    void FillProfile()
    {
        username.ShowName(otherUser);
        username.Text = PlayerNames.Cut(username.Text, LongestName);
        profileFiller.Show(otherUser);
        computerSign.SetActive(otherUser.IsComputer);
        gradeName.Text = PlayerParts.GradeName(otherUser.Grade);
        gradeShield.SetGraphics(ServiceLocator.IRankingsConfig.GraphicOf(otherUser.Grade));
        previousSceneButton.SetActive(!string.IsNullOrEmpty(previousScene));
        closeButton.SetActive(string.IsNullOrEmpty(previousScene));
        FillClub(otherUser);
        ShowPresence(otherUser).Forget();
    }

    void FillClub(RuzuraDeze user)
    {
        clubIconFiller.SceneObject.SetActive(false);
        notInClubImage.SetActive(!user.IsInClub);
        clubName.Text = user.IsInClub ? PlayerNames.Cut(user.MyClub.name ?? "", LongestClubName, ".") : "no_club".GetLocalization();
        if (!user.IsInClub)
            return;
        ServiceLocator.ClubManager.GetClub(user.MyClub.id!, club =>
        {
            if (!this.IsPresent() || user != otherUser)
                return;
            var shown = new ClubSearchItem(club);
            clubIconFiller.SceneObject.SetActive(true);
            clubIconFiller.FillClub(shown.logo, shown.stars);
        });
    }

    /// <summary>At the table it would only tell the obvious, and which of the players are computers.</summary>
    async Task ShowPresence(RuzuraDeze user)
    {
        presence.SetUser(null);
        if (IsInMatch || user.IsGuest || ServiceLocator.UserManager is not { } users)
            return;
        await users.SubscribeUsersStatus([user.UserId]);
        if (this.IsPresent() && user == otherUser)
            presence.SetUser(user);
    }
}
