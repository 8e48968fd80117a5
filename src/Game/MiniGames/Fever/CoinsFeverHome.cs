using Harbinet.Home;
using Harbinet.Sorvel.Offers;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Store.OfferTool.Display;
using Harbinet.Store.StoreV3;
using R3;

namespace Harbinet.MiniGames;

/// <summary>Deruv Ezodu on the home: word of its beginning, and the offer of more of it.</summary>
sealed class CoinsFeverHome : IHomeFeature
{
    Transform? slot;
    CoinsFeverOfferAuthority? authority;

    public void AddTo(HomeParts home)
    {
        home.AddSideButton(HomeSide.Left, 12,
            Area(Area().Named("Face")).Size(HomeLook.SideButtonSize.X, HomeLook.SideButtonSize.Y).Named("fever offer").Do(built =>
            {
                var place = built.AddComponent<HomeSlot>();
                built.AddComponent<CoinsFeverOfferButtonControllerHome>(it =>
                {
                    (it.model, it.buttonsContainer) = (ServiceLocator.HomeOffers, built.Transform.GetChild(0));
                    it.ShownOffers.Subscribe(shown => place.IsShown = shown.Length > 0);
                });
                slot = built.Transform.GetChild(0);
                authority?.coinsFeverOfferButtonSlot = slot;
            }));
        home.AddCheck<CoinsFeverOfferAuthority>(CheckPlace.Home, it => (authority = it).coinsFeverOfferButtonSlot = slot);
        home.AddCheck<CoinsFeverInfoAuthority>(CheckPlace.Home);
    }

    [SceneTemplate("icon_fever")]
    static Element FeverIcon() => Picture("home/offer-icon-fever").Inset(-6);
}

/// <summary>Shows the offer that prolongs the event, for as long as it can be prolonged.</summary>
public sealed class CoinsFeverOfferButtonControllerHome : OfferButtonsController, IOffersFilter
{
    IDisposable? watch;

    public CoinsFeverOfferButtonControllerHome() => filter = this;

    public IEnumerable<ContainerInstance> ApplyFilter(IEnumerable<ContainerInstance> containers)
    {
        if (ServiceLocator.MainConfig.coinsFeverConfig is not { } config
            || ServiceLocator.CoinsFeverDataModel.Present is not CoinsFeverExtendableData)
            return [];
        var now = ServiceLocator.NowProvider.UtcNow;
        return containers
            .Where(container => container.Tags.Contains(config.offerTag) && container.IsActive(now))
            .Select(static container =>
                (Container: container, Offer: container.GetProperties<StorePanelControllerV3.PriorityOfferData>() ?? new()))
            .Where(static entry => !entry.Offer.IsBlocked)
            .Where(static entry =>
                !entry.Offer.IsOneTime || entry.Container.Purchasables.All(static purchasable => purchasable.remaining > 0))
            .Where(static entry => entry.Container.remaining is >= 1 or -1
                && entry.Container.Purchasables.Any(static purchasable => purchasable.remaining > 0))
            .OrderByDescending(static entry => entry.Offer.Priority)
            .Select(static entry => entry.Container)
            .Take(1);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        // The offers themselves don't change when the event does.
        watch = ServiceLocator.CoinsFeverDataModel.CoinsFeverData.Subscribe(_ => ShowAgain());
    }

    protected override void OnDisable()
    {
        watch?.Dispose();
        base.OnDisable();
    }
}

/// <summary>Tells once of each event, at the first visit after it has begun.</summary>
public sealed class CoinsFeverInfoAuthority : Authority, IEntryPointHandler<EnterPanel>
{
    public override float Priority => AuthorityPriority.CoinsFeverEventStarted;

    public override bool CanWait => true;

    public AuthorityDirective Execute(EnterPanel entryPoint)
    {
        if (ServiceLocator.CoinsFeverDataModel is not { IsEventRunning.CurrentValue: true, Present: { } fever })
            return AuthorityDirective.Continue;
        var isTold = new PersistentBool($"[{ServiceLocator.UserId}] Deruv Ezodu {fever.EventId} Started Popup", false);
        if (isTold.Value)
            return AuthorityDirective.Continue;
        isTold.Value = true;
        ServiceLocator.NavigationSystem.EnqueueNavigation(CoinsFeverStartInfoScene.SceneName);
        return AuthorityDirective.Break;
    }
}

/// <summary>Opens the offer of more time by itself, now and then.</summary>
public sealed class CoinsFeverOfferAuthority : Authority, IEntryPointHandler<EnterPanel>
{
    readonly PersistentString _lastTimeShown = new("CoinsFeverSpecialOffer.lastTimeShown", "");

    public Transform? coinsFeverOfferButtonSlot;

    int shownInSession;

    public override float Priority => AuthorityPriority.CoinsFeverSpecialOffer;

    public override bool CanWait => true;

    static DateTime Now => ServiceLocator.NowProvider.UtcNow;

    public AuthorityDirective Execute(EnterPanel entryPoint)
    {
        if (coinsFeverOfferButtonSlot is not { ChildCount: > 0 })
            return AuthorityDirective.Continue;
        var session = ServiceLocator.MainConfig.offerShowRules is { ShowEveryOpenApp: true } rules ? rules.ShowPerSession : null;
        if (session is not null && shownInSession++ > session.MaxTimes
            || !HasExpired(App.Duration.ParseToTimeSpan(session?.Cooldown ?? "1d"))
            || coinsFeverOfferButtonSlot.GetComponentInChildren<OfferIconController>() is not { OpensByItself: true } icon)
            return AuthorityDirective.Continue;
        icon.NavigateToOffer();
        _lastTimeShown.Value = DateTimeUtils.ConvertDateToString(Now, AssetBundleSpecialOfferAuthority.TimePattern);
        return AuthorityDirective.Break;
    }

    bool HasExpired(TimeSpan cooldown)
    {
        if (_lastTimeShown.Value == "")
            return true;
        var last = DateTimeUtils.ParseStringToDate(_lastTimeShown.Value, "O");
        return last.Day != Now.Day || Now > last + cooldown;
    }
}

[Scene(SceneName)]
sealed class CoinsFeverStartInfoScene : PopupScene<PopupSceneController>
{
    public const string SceneName = "CoinsFeverStartInfoPopup";

    protected override PopupShape? Shape => PopupShape.OfHeight(620, 400);

    protected override Element Content(PopupSceneController popup) => Area(
        Picture("ui/rays", Color.White.WithAlpha(0.4f)).Size(1200, 1200).At(new Vector2(0.5f, 1), 0, 160),
        Picture("notices/coin-fever").Size(560, 420).At(new Vector2(0.5f, 1), 0, 214),
        PopupPanel("coins_fever_title".GetLocalization(), popup.Close, false,
            TimerPill(300).With<CoinsFeverTimerController>().At(new Vector2(0.5f, 1), 0, -132)
                .Out<TimerController>(timer => timer.OnEndTimer.AddListener(popup.LeaveOnceOnTop)),
            NoticeText("coins_fever_start".GetLocalization()).Fill(72, 210, 72, 180),
            SunButton("play".GetLocalization(), Play).Named("play").Bottom(126, 56, 200)),
        Area().With<Confetti>().Out<Confetti>(static confetti => confetti.Burst(40)));

    static void Play() => ServiceLocator.NavigationSystem.EnqueueNavigation(ChooseTablePanelScene.SceneName);
}
