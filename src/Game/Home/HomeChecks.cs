using Harbinet.Events;
using Harbinet.Support;

namespace Harbinet.Home;

/// <summary>Asks for a rating when a match has led back to the chooser. At home <see cref="RateUsAuthority"/> does.</summary>
public sealed class RatingEnterPanelAuthority : Authority, IEntryPointHandler<EnterPanel>
{
    public int authorityPriority = AuthorityPriority.RatingAfterMatch;

    public override float Priority => authorityPriority;

    public AuthorityDirective Execute(EnterPanel entryPoint)
    {
        var rating = ServiceLocator.RateUsV2DataModel;
        if (!rating.NewFlowEnabled
            || rating.LastNotification?.State is not (RatingState.ShouldVoteAndRedeem or RatingState.ShouldVoteNoRedeem))
            return AuthorityDirective.Continue;
        rating.GoToPopup(ChooseTablePanelScene.SceneName);
        return AuthorityDirective.Break;
    }
}

/// <summary>Offers more time for a fire that burns once, in its last hour.</summary>
public sealed class FireEventExtensionAuthority : Authority, IEntryPointHandler<EnterPanel>
{
    const string fireEventExtensionKey = "FIRE_EVENT_EXTENSION";

    public override float Priority => AuthorityPriority.FireExtension;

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
        ServiceLocator.NavigationSystem.EnqueueNavigation(
            ShortEventsExtensionSceneController.SceneName, new ShortEventExtensionPopupContext { fromAuthority = true });
        Preferences.SetString(fireEventExtensionKey, end);
        return AuthorityDirective.Break;
    }
}
