namespace Harbinet.Store.OfferTool.Display;

/// <summary>Now and then opens one of the home screen's two offers by itself.</summary>
public sealed class AssetBundleSpecialOfferAuthority : Authority, IEntryPointHandler<EnterPanel>
{
    public const string LastTimeShownKey = "OfferButtonControllerHome.lastTimeShown";
    public const string TimePattern = "yyyy-MM-ddTHH:mm:ss.sssZ";

    readonly PersistentString _lastTimeShown = new(LastTimeShownKey, "");
    readonly PersistentInt _nextIndexToShow = new("OfferButtonControllerHome.nextIndexToShow", 0);

    public Transform? homeOfferButtonSlot1;
    public Transform? homeOfferButtonSlot2;

    int _currentShowTimePerSession;

    public override float Priority => AuthorityPriority.AssetBundleSpecialOffer;

    public override bool CanWait => true;

    public bool HasOffersToShow => OpensByItself(homeOfferButtonSlot1) || OpensByItself(homeOfferButtonSlot2);

    public bool HasBothOfferToShow => OpensByItself(homeOfferButtonSlot1) && OpensByItself(homeOfferButtonSlot2);

    public bool IsDailyReset => string.IsNullOrEmpty(_lastTimeShown.Value) || LastShown.Day != Now.Day;

    static DateTime Now => ServiceLocator.NowProvider.UtcNow;

    static OfferShowRulesConfig? Rules => ServiceLocator.MainConfig.offerShowRules;

    DateTime LastShown => DateTimeUtils.ParseStringToDate(_lastTimeShown.Value, "O");

    public bool IsTimerExpired(TimeSpan resetTimer) => IsDailyReset || Now > LastShown + resetTimer;

    public AuthorityDirective Execute(EnterPanel entryPoint)
    {
        if (!HasOffersToShow)
            return AuthorityDirective.Continue;
        var session = Rules is { ShowEveryOpenApp: true } ? Rules.ShowPerSession : null;
        if (session is not null && _currentShowTimePerSession++ > session.MaxTimes
            || !IsTimerExpired(App.Duration.ParseToTimeSpan(session?.Cooldown ?? "1d")))
            return AuthorityDirective.Continue;

        var slot = Rules is not null && HasBothOfferToShow ? GetOfferButtonFromRuleSet()
            : OpensByItself(homeOfferButtonSlot1) ? homeOfferButtonSlot1
            : homeOfferButtonSlot2;
        if (slot?.GetComponentInChildren<OfferIconController>() is not { } icon)
            return AuthorityDirective.Continue;
        icon.NavigateToOffer();
        _lastTimeShown.Value = DateTimeUtils.ConvertDateToString(Now, TimePattern);
        return AuthorityDirective.Break;
    }

    /// <summary>Every day begins with the first entry of the rules.</summary>
    public Transform? GetOfferButtonFromRuleSet()
    {
        if (Rules?.ShowPerSession.RuleSet is not [_, ..] turns)
            return homeOfferButtonSlot1;
        var turn = IsDailyReset ? 0 : Math.Abs(_nextIndexToShow.Value % turns.Length);
        _nextIndexToShow.Value = (turn + 1) % turns.Length;
        return turns[turn] == 0 ? homeOfferButtonSlot1 : homeOfferButtonSlot2;
    }

    static bool OpensByItself(Transform? slot) => slot?.GetComponentInChildren<OfferIconController>() is { OpensByItself: true };
}
