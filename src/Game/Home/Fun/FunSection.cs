using Harbinet.Foundation.Async;
using Harbinet.FTUE;
using Harbinet.Notifications;

namespace Harbinet.Home;

/// <summary>Speaks for one feature in the fun scene. It lives in the home's scene, where the castle counts what waits in it.</summary>
public abstract class FunSection : Component, INotificationSource
{
    public FunSectionData sectionData = new();

    /// <summary>Builds a tile with a <see cref="FunSectionTemplateController"/>, in place of the usual one.</summary>
    public Element? overrideFunSectionTemplate;

    public ForceFunSectionPosition forceFunSectionPosition = ForceFunSectionPosition.Middle;

    public event Action? StateChanged;
    public event NotificationChanged? OnNotificationChanged;

    public NotificationType NotificationType => NotificationType.Count;
    public long NotificationCount => GetNotificationCount();
    public FunSectionPriority Priority => sectionData.priority;

    public abstract bool IsLoaded { get; }
    public abstract bool IsActive { get; }
    public virtual DateTime StartDate => DateTime.MinValue;
    public virtual DateTime EndDate => DateTime.MaxValue;
    public virtual bool IsSectionActive => IsActive;
    public virtual bool IsNotificationActive => IsActive;
    public virtual bool IsNew => (ServiceLocator.NowProvider.UtcNow - StartDate).Days < sectionData.daysNewFromEventStart;
    public virtual bool IsLockedByFtue => IsAhead(sectionData.ftueMissionIdToUnlock);

    /// <summary>Whether the player has this one of the first steps still to do.</summary>
    public static bool IsAhead(string step) =>
        ServiceLocator.ftueManager?[step] is { State: not ProgressionElement.ElementState.Completed };

    /// <summary>The home's sections, also while it is hidden.</summary>
    public static FunSection[] OfTheHome() =>
        [.. SceneManager.Find(HomePanelController.SceneName)?.Roots.SelectMany(static root =>
            root.GetComponentsInChildren<FunSection>(includeInactive: true)) ?? []];

    public static long CountOf(IEnumerable<FunSection> sections) =>
        sections.Where(static section => section.IsActive).Sum(static section => section.NotificationCount);

    public abstract void OnSectionPressed();

    public virtual int GetNotificationCount() => 0;

    public virtual IReadOnlyList<HomeNotificationInfo> GetNotifications() => [];

    public virtual void OnTimerEnded() { }

    /// <summary>The home or the fun scene has come to the front.</summary>
    public virtual void Reload() { }

    public virtual void OnSectionStateChanged()
    {
        StateChanged?.Invoke();
        OnNotificationChanged?.Invoke(NotificationType, NotificationCount);
    }

    protected override void OnStart() => SceneManager.ActiveSceneChanged += OnActiveSceneChanged;

    protected override void OnDestroy() => SceneManager.ActiveSceneChanged -= OnActiveSceneChanged;

    void OnActiveSceneChanged(Scene? before, Scene now)
    {
        if (now == SceneObject.Scene || now.Name == FunSceneController.SceneName)
            Reload();
    }
}

/// <summary>A section that keeps what it may say by kind.</summary>
public abstract class FunSectionNotification<T> : FunSection where T : notnull
{
    readonly Dictionary<T, HomeNotificationInfo> notifications = [];

    public HomeNotificationInfo this[T kind] => notifications[kind];

    /// <summary>The first one of a kind stays.</summary>
    public void Add(T kind, HomeNotificationInfo notification) => notifications.TryAdd(kind, notification);
}
