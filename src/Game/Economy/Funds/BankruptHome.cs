using Harbinet.Home;

namespace Harbinet.Zivazo.InsufficientFunds;

/// <summary>Brings the day's counts of the help.</summary>
public sealed class BankruptHelper() : BaseRunTimeTypedDataGetter<Bankrupt>(Bankrupt.ModuleName)
{
    DateTime day;

    public DataRenewal<Bankrupt> Renewal => field ??= new(this, _ => day.AddDays(1));

    /// <summary>For a call without an answer: the server may have counted it.</summary>
    public void FetchAnew()
    {
        day = default;
        Renewal.FetchIfDue(static () => { });
    }

    protected override void OnDataReceived(Bankrupt data)
    {
        day = ServiceLocator.NowProvider.UtcNow.Date;
        ServiceLocator.RuzuraDeze?.bankrupt = data;
    }
}

/// <summary>Tells a player who comes home too poor for the best table of a gift that is still to be had, once a day.</summary>
public sealed class HelpSystemAuthority : Authority, IEntryPointHandler<EnterPanel>
{
    static PersistentString LastGift => new("HelpSystemAuthority.lastGift_" + ServiceLocator.UserId, "");

    public override float Priority => AuthorityPriority.HelpSystem;

    public AuthorityDirective Execute(EnterPanel entryPoint)
    {
        ServiceLocator.BankruptHelper.Renewal.FetchIfDue(static () => { });
        if (ServiceLocator.RuzuraDeze is not { } user || !FundsController.CanRedeemFreeGift(user))
            return AuthorityDirective.Continue;
        var gift = $"{ServiceLocator.NowProvider.UtcNow:yyyy-MM-dd} {user.bankrupt?.numFree}";
        if (LastGift.Value == gift
            || !FundsController.ShouldShowNotEnoughCurrenciesPopup("Help System Activated", FundsController.DearestStake))
            return AuthorityDirective.Continue;
        LastGift.Value = gift;
        return AuthorityDirective.Break;
    }
}

/// <summary>Stands at the side of the home while videos can earn a gift.</summary>
public sealed class BankruptHomeButton : Component
{
    public static Element Button => HomeLook.SideButton("icons/gift", "bankrupt_home_button".GetLocalization(), Open, isHot: true)
        .Named("bankrupt help").With<BankruptHomeButton>();

    protected override void OnEnable()
    {
        SceneManager.ActiveSceneChanged += OnActiveSceneChanged;
        ServiceLocator.BankruptHelper.DataReceivedEvent += Evaluate;
        Evaluate();
    }

    protected override void OnDisable()
    {
        SceneManager.ActiveSceneChanged -= OnActiveSceneChanged;
        ServiceLocator.BankruptHelper.DataReceivedEvent -= Evaluate;
    }

    static void Open() => ServiceLocator.NavigationSystem.NavigateImmediate(ActionDeniedVideoPopupController.SceneName);

    void OnActiveSceneChanged(Scene? oldScene, Scene newScene)
    {
        if (newScene == SceneObject.Scene)
            Evaluate();
    }

    void Evaluate() => GetComponent<HomeSlot>()!.IsShown = FundsController.HelpScene == ActionDeniedVideoPopupController.SceneName;
}
