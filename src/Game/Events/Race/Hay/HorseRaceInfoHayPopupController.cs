namespace Harbinet.Events;

/// <summary>Tells how much hay a table brings, and until when.</summary>
public sealed class HorseRaceInfoHayPopupController : BaseSpecialEventInfoPopupController<HorseRaceSpecialIngredientEvent>
{
    public const string SceneName = "HorseRaceInfoHayPopup";

    protected override long GetOwnedAmount() => ServiceLocator.RaceManager.GetHorseRaceSpecialIngredientAmount();

    protected override DateTime GetEventEndDate() => ServiceLocator.RaceManager.IngredientEventData?.To ?? DateTime.MinValue;
}

[Scene(HorseRaceInfoHayPopupController.SceneName)]
sealed class HorseRaceInfoHayScene : PopupScene<HorseRaceInfoHayPopupController>
{
    protected override PopupShape? Shape => HorseRaceInfoHayPopupController.Shape;

    protected override Element Content(HorseRaceInfoHayPopupController popup) =>
        popup.Build("hay_info_title".GetLocalization(), "icons/hay");
}
