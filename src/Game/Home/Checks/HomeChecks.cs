using Harbinet.Events;
using Harbinet.Support;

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

/// <summary>Asks for a rating when a match has led back to the chooser. At home <see cref="RateUsAuthority"/> does.</summary>
public sealed class RatingEnterPanelAuthority : Authority, IEntryPointHandler<EnterPanel>
{
    public int authorityPriority = 60;

    public override float Priority => authorityPriority;

    public AuthorityDirective Execute(EnterPanel entryPoint)
    {
        var rating = ServiceLocator.RateUsV2DataModel;
        if (!rating.NewFlowEnabled || rating.LastNotification?.State is not (RatingState.ShouldVoteAndRedeem or RatingState.ShouldVoteNoRedeem))
            return AuthorityDirective.Continue;
        rating.GoToPopup("ChooseTablePanel");
        return AuthorityDirective.Break;
    }
}

/// <summary>Offers more time for a fire that burns once, in its last hour.</summary>
public sealed class FireEventExtensionAuthority : Authority, IEntryPointHandler<EnterPanel>
{
    const string fireEventExtensionKey = "FIRE_EVENT_EXTENSION";

    public override float Priority => 20;

    public override bool CanWait => true;

    public AuthorityDirective Execute(EnterPanel entryPoint)
    {
        if (!ServiceLocator.FeatureBlockModel.IsFeatureEnabled(nameof(FeatureBlockList.shortEvents))
            || ServiceLocator.ShortEventDataGetter is not { FireBonus: > 0, RunningFire: { isExtended: false } fire })
            return AuthorityDirective.Continue;
        var left = fire.PlayInterval.To - ServiceLocator.NowProvider.UtcNow;
        var end = DateTimeUtils.ConvertDateToString(fire.PlayInterval.To, "O");
        if (left < TimeSpan.Zero || left > TimeSpan.FromHours(1) || Preferences.GetString(fireEventExtensionKey) == end)
            return AuthorityDirective.Continue;
        ServiceLocator.NavigationSystem.EnqueueNavigation("ShortEventsExtensionPopup", new ShortEventExtensionPopupContext { fromAuthority = true });
        Preferences.SetString(fireEventExtensionKey, end);
        return AuthorityDirective.Break;
    }
}
