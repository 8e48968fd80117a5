using Harbinet.Analytics.Events;
using Harbinet.Notifications;
using Harbinet.Support;

namespace Harbinet.Home;

/// <summary>Opens the news on an item that asks for it, once in a run of the game.</summary>
public sealed class NewsPopupAuthority : Authority, IEntryPointHandler<EnterPanel>
{
    bool _newsVisualized;

    public override float Priority => Due is { priority: >= 1 } news ? news.priority : AuthorityPriority.NewsPopup;

    static News? Due =>
        ServiceLocator.NewsDataGetter.ValidNews.Find(static news => news.startOpened && news.Views < Math.Max(1, news.autoOpenings));

    public AuthorityDirective Execute(EnterPanel entryPoint)
    {
        if (_newsVisualized || Due is not { } news)
            return AuthorityDirective.Continue;
        _newsVisualized = true;
        ServiceLocator.NavigationSystem.EnqueueNavigation(NewsController.SceneName, new NewsSceneControllerContext(news.id));
        ServiceLocator.Analytics.SendEvent(new LogIssue($"open_{news.id.ToLowerInvariant()}", "news"));
        return AuthorityDirective.Break;
    }
}

/// <summary>Counts the news that the player has never opened.</summary>
public sealed class NewsNotificationButton : Component, INotificationSource
{
    NewsDataGetter newsDataGetter = null!;
    BanSystemDataModel bans = null!;

    public event NotificationChanged? OnNotificationChanged;

    public NotificationType NotificationType => NotificationType.Count;

    public long NotificationCount => ServiceLocator.NewsDataGetter.ValidNews.Count(static news => !news.Seen);

    protected override void OnEnable()
    {
        newsDataGetter = ServiceLocator.NewsDataGetter;
        newsDataGetter.NewsReceived += Count;
        bans = ServiceLocator.BanSystemDataModel;
        bans.Changed += Count;
        SceneManager.ActiveSceneChanged += OnActiveSceneChanged;
    }

    protected override void OnDisable()
    {
        newsDataGetter.NewsReceived -= Count;
        bans.Changed -= Count;
        SceneManager.ActiveSceneChanged -= OnActiveSceneChanged;
    }

    void OnActiveSceneChanged(Scene? before, Scene now)
    {
        if (now.Name == HomePanelController.SceneName)
            Count();
    }

    void Count() => OnNotificationChanged?.Invoke(NotificationType, NotificationCount);
}
