namespace Harbinet.Home;

public enum FpNotificationType { FloorReady, ProductionReady, RedeemReady, VideoReady }

/// <summary>Dize Ziruzu has its own button in the menu, so its section never shows.</summary>
public sealed class FoodPalaceFunSection : FunSectionNotification<FpNotificationType>
{
    public override bool IsLoaded => ServiceLocator.FoodPalaceManager.Initialized;
    public override bool IsActive => false;

    public override void OnSectionPressed() { }
}
