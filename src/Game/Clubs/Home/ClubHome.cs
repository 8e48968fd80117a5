using Harbinet.FTUE;
using Harbinet.Home;
using Harbinet.Notifications;
using R3;

namespace Harbinet.Club;

/// <summary>The club's tile on the home. While clubs are closed to the player it says from when on they aren't.</summary>
sealed class ClubHome : IHomeFeature
{
    public void AddTo(HomeParts home) => home.AddTile(20, HomeLook.Tile("blue", "home/tile-club", "club_title".GetLocalization(), "", null)
        .Named("club")
        .With<ClubBlocker>(static switched => switched.featureId = "clubs")
        .With<ClubHomeButtonDisabledController>(static button => button.clubBlocker = button.GetComponent<ClubBlocker>()!)
        .With<ClubHomeButtonController>(static button =>
        {
            var face = button.Transform.Find("Face")!.SceneObject;
            button.noClubIcon = face.Find("tile-club")!;
            button.subtitle = face.Find("Subtitle")!.GetComponent<TextLabel>()!;
            button.subtitle.RichText = false;
            button.highlightBackground = Around("ui/glow-key", 0.9f)(face.Transform);
            button.highlightBackground.Transform.SetAsFirstSibling();
            button.clubIconFiller = ClubIconFiller.Build(190, isCalm: true)
                .In(new(0, 0.5f, 126, 0), new(0.5f, 1, 0, -126, 1.04f))(face.Transform).GetComponent<ClubIconFiller>()!;
            button.GetComponent<Button>()!.OnClick.AddListener(button.Open);
        })
        .WithBadge(Vector2.One, -16, -10));
}

/// <summary>Shows the player's crest, and counts what waits in the club.</summary>
public sealed partial class ClubHomeButtonController : Component, INotificationSource
{
    public ClubReloadEvent reloadEvent = ServiceLocator.ClubReloadEvent;
    public List<ClubReloadEvent.Type> reloadEvents =
        [ClubReloadEvent.Type.ClubNotification, ClubReloadEvent.Type.ClubStatus, ClubReloadEvent.Type.ClubJoinLeave];

    public ClubIconFiller clubIconFiller = null!;
    public SceneObject noClubIcon = null!, highlightBackground = null!;
    public TextLabel subtitle = null!;

    public event NotificationChanged? OnNotificationChanged;

    public NotificationType NotificationType => NotificationType.Count;

    FTUEManager? firstSteps;
    IDisposable? opening;

    static ClubManager Clubs => ServiceLocator.ClubManager;

    bool IsOpen => GetComponent<ClubBlocker>()!.IsFeatureEnabled;

    public void ReloadNotifications(ClubReloadEvent.Type type)
    {
        if (reloadEvents.Contains(type))
            Refresh();
    }

    public void Open()
    {
        if (IsOpen)
            ServiceLocator.NavigationSystem.NavigateImmediate(ClubScene.SceneName);
        else
            GetComponent<ClubHomeButtonDisabledController>()!.OnButtonPressed();
    }

    protected override void OnEnable()
    {
        firstSteps = ServiceLocator.ftueManager;
        firstSteps?.tutorialElementChanged += ShowClub;
        opening = ServiceLocator.FeatureBlockModel.ObserveFeatureEnabled("clubs").Subscribe(_ => Refresh());
        ListenWhileEnabled(reloadEvent, ReloadNotifications);
        Refresh();
    }

    protected override void OnDisable()
    {
        firstSteps?.tutorialElementChanged -= ShowClub;
        opening?.Dispose();
    }

    void Refresh()
    {
        ShowClub();
        Recount().Forget();
    }

    void ShowClub()
    {
        // New players have enough to look at.
        GetComponent<HomeSlot>()!.IsShown = firstSteps is not { completed: false } || IsOpen;
        var club = Clubs.IsMyClubExistent ? Clubs.clubData : null;
        noClubIcon.SetActive(club is null);
        clubIconFiller.SceneObject.SetActive(club is not null);
        subtitle.Text = club?.name ?? (IsOpen ? "club_tile_none" : "club_tile_closed").GetLocalization();
        clubIconFiller.FillClub(club?.logo, club?.xr_stars ?? 0);
    }

    async Task Recount()
    {
        // Friends may recommend their club long before the player can read it.
        var total = IsOpen ? await CountNews() + NotificationCount : 0;
        if (!this.IsPresent())
            return;
        highlightBackground.SetActive(total > 0);
        OnNotificationChanged?.Invoke(NotificationType, total);
    }
}

/// <summary>Says why the club's button does nothing yet.</summary>
public sealed class ClubHomeButtonDisabledController : Component
{
    public FeatureBlocker clubBlocker = null!;

    public void OnButtonPressed()
    {
        if (MigrationBlocker.IsGeneralBlocked)
            MigrationBlocker.BlockFeature();
        else
            clubBlocker.ShowToast();
    }
}
