using Harbinet.FTUE;
using Harbinet.Notifications;

namespace Harbinet.Home;

/// <summary>Counts the plays of the mini-games that the player owns. It opens nothing, and no panel selects it.</summary>
public sealed class MetaGamesButtonController : MenuButton
{
    ScratchTicketHelper tickets = null!;
    BlackOrRedHelper games = null!;
    FTUEManager? steps;

    public override long NotificationCount =>
        FunSection.IsAhead(FirstStepIds.ShowMetagame)
            ? 0
            : ScratchTicketHelper.Instance.GetOwnedVG() + BlackOrRedHelper.Instance.OwnedInitialMatches;

    public override void OnShow() => SetBadge();

    public void SetBadge() => RaiseNotificationChanged();

    public void SetBadge(long count) => SetBadge();

    protected override void OnEnable()
    {
        (tickets, games, steps) = (ScratchTicketHelper.Instance, BlackOrRedHelper.Instance, ServiceLocator.ftueManager);
        tickets.onTicketCountChanged += SetBadge;
        ListenWhileEnabled(games.onMatchNumberChange, SetBadge);
        steps?.tutorialElementChanged += SetBadge;
    }

    protected override void OnDisable()
    {
        tickets.onTicketCountChanged -= SetBadge;
        steps?.tutorialElementChanged -= SetBadge;
    }
}

/// <summary>The fun scene as a button of the menu. It finds the sections when the home is first shown.</summary>
public sealed class SuperFunButtonController : MenuButton
{
    FunSection[] cachedSections = [];

    public override string SceneName => FunSceneController.SceneName;
    public override long NotificationCount => FunSection.CountOf(cachedSections);

    public override void OnShow() => RaiseNotificationChanged();

    protected override void OnEnable()
    {
        SceneManager.ActiveSceneChanged += AddSections;
        Listen();
    }

    protected override void OnDisable()
    {
        SceneManager.ActiveSceneChanged -= AddSections;
        foreach (var section in cachedSections)
            section.OnNotificationChanged -= FunNotificationChanged;
    }

    void AddSections(Scene? before, Scene now)
    {
        if (cachedSections.Length > 0 || now.Name != HomePanelController.SceneName)
            return;
        cachedSections = FunSection.OfTheHome();
        Listen();
        OnShow();
    }

    void Listen()
    {
        foreach (var section in cachedSections)
            section.OnNotificationChanged += FunNotificationChanged;
    }

    void FunNotificationChanged(NotificationType type, long count) => RaiseNotificationChanged();
}
