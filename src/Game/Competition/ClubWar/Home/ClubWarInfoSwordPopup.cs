using Harbinet.Economy;

namespace Harbinet.ClubWarTower;

/// <summary>Tells how many swords a table brings.</summary>
public sealed class ClubWarInfoSwordPopupController : BaseSpecialEventInfoPopupController<ClubWarV2SpecialEvent>
{
    public const string SceneName = "ClubWarInfoSwordsPopup";

    protected override long GetOwnedAmount() => Balances.Of(Consts.ClubWarSword);

    protected override DateTime GetEventEndDate() => ServiceLocator.ClubWarDataModel.WarEndBattlesDate;
}

[Scene(ClubWarInfoSwordPopupController.SceneName)]
sealed class ClubWarInfoSwordPopupScene : PopupScene<ClubWarInfoSwordPopupController>
{
    protected override PopupShape? Shape => ClubWarInfoSwordPopupController.Shape;

    protected override Element Content(ClubWarInfoSwordPopupController popup) =>
        popup.Build("club_war_info_swords".GetLocalization(), "icons/war-sword");
}
