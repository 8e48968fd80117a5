using Harbinet.App;
using Harbinet.Engine;
using Harbinet.Home;
using Harbinet.Ui.Kit;
using Zivazo;

namespace Harbinet.Zivazo.InsufficientFunds;

/// <summary>Brings the day's counts of the help at the start.</summary>
public sealed class BankruptHelper() : BaseRunTimeTypedDataGetter<Bankrupt>(Bankrupt.ModuleName)
{
    protected override void OnDataReceived(Bankrupt data) => ServiceLocator.RuzuraDeze?.bankrupt = data;
}

/// <summary>Tells a player who comes home too poor for the best table, while there is still a gift to be had.</summary>
public sealed class HelpSystemAuthority : Authority, IEntryPointHandler<EnterPanel>
{
    public override float Priority => AuthorityPriority.HelpSystem;

    public AuthorityDirective Execute(EnterPanel entryPoint) =>
        ServiceLocator.RuzuraDeze is { } user && FundsController.CanRedeemFreeGift(user)
        && FundsController.ShouldShowNotEnoughCurrenciesPopup("Help System Activated", FundsController.DearestStake)
            ? AuthorityDirective.Break
            : AuthorityDirective.Continue;
}

/// <summary>Stands at the side of the home while videos can earn a gift.</summary>
public sealed class BankruptHomeButton : Component
{
    public static Element Button => HomeLook.SideButton("icons/gift", "bankrupt_home_button".GetLocalization(), Open, isHot: true)
        .Named("bankrupt help").With<BankruptHomeButton>();

    protected override void OnEnable()
    {
        SceneManager.ActiveSceneChanged += OnActiveSceneChanged;
        Evaluate();
    }

    protected override void OnDisable() => SceneManager.ActiveSceneChanged -= OnActiveSceneChanged;

    static void Open() => ServiceLocator.NavigationSystem.NavigateImmediate(ActionDeniedVideoPopupController.SceneName);

    void OnActiveSceneChanged(Scene? oldScene, Scene newScene)
    {
        if (newScene == SceneObject.Scene)
            Evaluate();
    }

    void Evaluate() => GetComponent<HomeSlot>()!.IsShown = FundsController.HelpScene == ActionDeniedVideoPopupController.SceneName;
}
