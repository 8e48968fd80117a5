using Harbinet.Economy;

namespace Harbinet.NewHome.RedeemChestPanel;

public sealed record MultiRedeemSceneContext(ContainerType ContainerType, List<RewardAmount> Rewards) : ISceneContext;

/// <summary>Tells of rewards that have gathered, and opens them all in one chest.</summary>
public sealed class MultiRedeemPopupSceneController : PopupSceneController
{
    MultiRedeemSceneContext? context;

    public override void SetContext(ISceneContext? sceneContext)
    {
        base.SetContext(sceneContext);
        context = sceneContext as MultiRedeemSceneContext;
        if (context is null)
            Close();
    }

    public void OnRedeem()
    {
        if (context is null)
            return;
        var chest = new ChestDataConfig { containerType = context.ContainerType };
        ServiceLocator.NavigationSystem.NavigateImmediate(ChestV2Context.SceneName,
            new ChestV2Context(chest, new PrizeContainer(context.Rewards)) { AfterRedeemDestSceneName = "HomePanel" });
    }
}

[Scene("MultiRedeemPopup")]
sealed class MultiRedeemPopupScene : PopupScene<MultiRedeemPopupSceneController>
{
    protected override PopupShape? Shape => NoticeShape;

    protected override Element Content(MultiRedeemPopupSceneController popup) => PrizeNotice.Of(
        "multi_redeem_title".GetLocalization(), close: null, PrizeNotice.Lit("chests/gift-grand-ready"),
        NoticeText("multi_redeem_description".GetLocalization()),
        SunButton("free_chest_open".GetLocalization(), popup.OnRedeem).Named("Open"));
}
