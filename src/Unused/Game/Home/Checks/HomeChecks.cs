namespace Harbinet.Home;

/// <summary>Tells those who joined before the tables changed, once.</summary>
public sealed class NewTablesPopupAuthority : Authority, IEntryPointHandler<EnterPanel>
{
    public const string Popup = "NewTablesUIPopup";

    const string HAS_SEEN_TABLES_POPUP = "NewTablesPopupAuthoritySeen";

    public override float Priority => AuthorityPriority.NewTablesUI;

    public AuthorityDirective Execute(EnterPanel entryPoint)
    {
        if (Preferences.HasKey(HAS_SEEN_TABLES_POPUP)
            || VersionUtils.AppVersionIsGreaterOrEqualThan(ServiceLocator.RuzuraDeze?.JoinVersion ?? "", "4.7"))
            return AuthorityDirective.Continue;
        ServiceLocator.NavigationSystem.EnqueueNavigation(Popup);
        Preferences.SetInt(HAS_SEEN_TABLES_POPUP, 1);
        return AuthorityDirective.Break;
    }
}

/// <summary>Shows the new badges once, when the first steps are done.</summary>
public sealed class NewBadgesPopupAuthority : Authority, IEntryPointHandler<EnterPanel>
{
    public string newBadgesKey = "HasSeenNewBadges";
    public LoadSceneButton loadBundleScene = null!;

    public override float Priority => AuthorityPriority.NewBadgesPopup;

    public AuthorityDirective Execute(EnterPanel entryPoint)
    {
        if (Preferences.GetInt(newBadgesKey) == 1 || ServiceLocator.ftueManager is not { completed: true })
            return AuthorityDirective.Continue;
        loadBundleScene.EnqueueLoadScene();
        Preferences.SetInt(newBadgesKey, 1);
        return AuthorityDirective.Break;
    }
}

/// <summary>Opens the scene of the short matches for a player who has never been there.</summary>
public sealed class ShortMatchesPopupAuthority : Authority, IEntryPointHandler<EnterPanel>
{
    public LoadSceneButton loadBundleSceneButton = null!;

    public override float Priority => 50;

    public AuthorityDirective Execute(EnterPanel entryPoint)
    {
        if (!loadBundleSceneButton.SceneObject.ActiveInHierarchy || !loadBundleSceneButton.HasAutoNavigation())
            return AuthorityDirective.Continue;
        loadBundleSceneButton.EnqueueLoadScene();
        return AuthorityDirective.Break;
    }
}
