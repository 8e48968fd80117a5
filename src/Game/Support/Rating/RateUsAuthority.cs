using Harbinet.Home;

namespace Harbinet.Support;

/// <summary>
/// Asks at home for a rating, or hands over the gift for one: when the server says so, or else by the device's own calendar.
/// </summary>
public sealed class RateUsAuthority : Authority, IEntryPointHandler<CloseHomePopup>, IEntryPointHandler<EnterPanel>
{
    const string DaysFromServerSince = "4.8.0";
    const int SatisfiedFrom = 4;

    bool _shownInSession;

    public override float Priority => AuthorityPriority.RateUs;

    /// <summary>Whoever has just rated gets the gift at once.</summary>
    public override bool CanWait => Rating.LastNotification?.State != RatingState.ShouldRedeem;

    static RateUsV2DataModel Rating => ServiceLocator.RateUsV2DataModel;

    public AuthorityDirective Execute(CloseHomePopup entryPoint) => Rating.NewFlowEnabled ? FollowServer() : AuthorityDirective.Continue;

    public AuthorityDirective Execute(EnterPanel entryPoint) => Rating.NewFlowEnabled ? FollowServer() : FollowCalendar();

    static AuthorityDirective FollowServer()
    {
        switch (Rating.LastNotification?.State)
        {
            case null or RatingState.Disabled or RatingState.WaitingTrigger:
                return AuthorityDirective.Continue;
            case RatingState.ShouldRedeem:
                Rating.GoToRedeem(HomePanelController.SceneName);
                return AuthorityDirective.Break;
            default:
                Rating.GoToPopup(HomePanelController.SceneName);
                return AuthorityDirective.Break;
        }
    }

    AuthorityDirective FollowCalendar()
    {
        if (_shownInSession || ServiceLocator.RuzuraDeze is not { Statistics.Total.MatchesWon: > 0 } player)
            return AuthorityDirective.Continue;
        var shown = RateUsSerializedData.Load();
        var isNewUser = VersionUtils.AppVersionIsGreaterOrEqualThan(player.JoinVersion ?? "", DaysFromServerSince);
        if (!shown.IsEnabled() || shown.LastRating >= SatisfiedFrom
            || shown.LastShown.AddDays(shown.GetNextDay(isNewUser)) > ServiceLocator.NowProvider.UtcNow)
            return AuthorityDirective.Continue;
        shown.SaveShown();
        _shownInSession = true;
        ServiceLocator.NavigationSystem.EnqueueNavigation(RateUsPopupController.SceneName);
        return AuthorityDirective.Break;
    }
}

sealed class RatingHome : IHomeFeature
{
    public void AddTo(HomeParts home) => home.AddCheck<RateUsAuthority>(CheckPlace.Home);
}
