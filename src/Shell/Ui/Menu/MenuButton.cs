using Harbinet.Notifications;

namespace Harbinet.Home;

public interface IMenuComponentButton
{
    /// <summary>The panel that the button stands for.</summary>
    string SceneName { get; }

    void OnShow();
    void OnHide();
}

/// <summary>How the selected button of the menu grows.</summary>
public sealed class MenuButtonSizeConfig
{
    /// <summary>Its share of the row; each of the others has 1.</summary>
    public float expandedFlexibleSize = 1.32f;

    public float expansionDuration = 0.26f;
    public Ease expansionCurve = Ease.OutCubic;
}

/// <summary>
/// A button of the bottom menu. A feature's own button overrides <see cref="NotificationCount"/>, refreshes itself in
/// <see cref="OnShow"/> and calls <see cref="RaiseNotificationChanged"/> when its count changes.
/// </summary>
public class MenuButton : Component, IMenuComponentButton, INotificationSource
{
    public MenuIconAnimation? _menuIconAnimation;
    public MenuButtonSizeConfig menuButtonSizeConfig = new();
    public Animator? buttonIcon;
    public int buttonIndex;

    public virtual event NotificationChanged? OnNotificationChanged;

    public virtual string SceneName { get; set; } = "";
    public virtual NotificationType NotificationType => NotificationType.Count;
    public virtual long NotificationCount => 0;

    public LayoutElement LayoutElement => GetComponent<LayoutElement>()!;
    public int ButtonIndex => buttonIndex;

    public virtual void OnShow() { }

    public virtual void OnHide() { }

    /// <summary>The player pressed it.</summary>
    public virtual void Open()
    {
        if (SceneName.Length > 0 && SceneManager.ActiveScene.Name != SceneName)
            ServiceLocator.NavigationSystem.NavigateImmediate(SceneName, null);
    }

    public virtual void Enlage()
    {
        _menuIconAnimation?.OnSelected();
        buttonIcon?.SetTrigger("Move");
        Resize(menuButtonSizeConfig.expandedFlexibleSize);
    }

    public virtual void Normalize()
    {
        _menuIconAnimation?.OnDeselected();
        buttonIcon?.SetTrigger("Reset");
        Resize(1);
    }

    public void Subscribe(MenuController menu)
    {
        menu.onMenuShow += OnShow;
        menu.onMenuHide += OnHide;
        OnNotificationChanged += menu.OnNotificationChanged;
    }

    public void Desubscribe(MenuController menu)
    {
        menu.onMenuShow -= OnShow;
        menu.onMenuHide -= OnHide;
        OnNotificationChanged -= menu.OnNotificationChanged;
    }

    protected void RaiseNotificationChanged() => OnNotificationChanged?.Invoke(NotificationType, NotificationCount);

    void Resize(float share)
    {
        var slot = LayoutElement;
        Tweens.Kill(slot);
        Tweens.To(() => slot.FlexibleWidth, width => slot.FlexibleWidth = width, share, menuButtonSizeConfig.expansionDuration)
            .SetEase(menuButtonSizeConfig.expansionCurve).SetTarget(slot);
    }
}

/// <summary>The home never has a badge.</summary>
public sealed class HomeButtonController : MenuButton
{
    public override string SceneName => "HomePanel";
    public override NotificationType NotificationType => NotificationType.OnOff;

    public override void OnShow() => RaiseNotificationChanged();
}
