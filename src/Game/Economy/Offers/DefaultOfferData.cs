using Harbinet.Sorvel.Purchasing;

namespace Harbinet.Sorvel.Offers;

/// <summary>What every offer tells about its look.</summary>
public class DefaultOfferData : ContainerInstance.ContainerOfferProperties
{
    public const string DiscountModeContent = "content";

    public string PopupAssetId => Properties.GetStringOrDefault("popupAssetId", ElementId);

    public string ButtonAssetId => Properties.GetStringOrDefault("buttonAssetId", PopupAssetId + "-Button");

    public string DiscountMode => Properties.GetStringOrDefault("discountMode");

    public bool IsDiscountContentMode => DiscountMode == DiscountModeContent;

    public string OfferFx => Properties.GetStringOrDefault("offerFx");

    public string[] OfferEffects => Properties.GetArrayOrDefault("offerFx");

    public string PopupBackgroundUrl => BackgroundUrl("popupBackgroundUrl");

    public string ButtonBackgroundUrl => BackgroundUrl("buttonBackgroundUrl");

    public string BackgroundUrl(string key) => Properties.GetStringOrDefault(key);

    public string? GetTextValue(string type) => Array.Find(Texts, text => text.Type == type)?.Text;
}

public class TimedOfferData : DefaultOfferData
{
    /// <summary>The least time between two showings.</summary>
    public TimeSpan TimeShowDistance => App.Duration.ParseToTimeSpan(Properties.GetStringOrDefault("bankrupcyTimeShowDistance", "10m"));
}

/// <summary>An offer for a player who is short of coins.</summary>
public sealed class BankruptOfferData : TimedOfferData
{
    /// <summary>Where it may show.</summary>
    public string[] SceneNames => Properties.GetArrayOrDefault("bankrupcySceneNames");
}
