namespace Harbinet.Sorvel.Purchasing;

/// <summary>Purchasables that are shown together: a section of the store, or an offer. Without a limit, -1 remain.</summary>
public sealed class ContainerInstance : SaleInstance
{
    public PurchasableInstance[]? purchasables;

    public PurchasableInstance[] Purchasables => purchasables ?? [];

    public bool IsActive(DateTime now) => IsOnSale(now);

    public bool AllBought() => Array.TrueForAll(Purchasables, purchasable => purchasable.remaining == 0);

    /// <summary>Puts a newer state in the place of the purchasable with its id.</summary>
    public void UpdatePurchasable(PurchasableInstance? purchasable)
    {
        if (purchasable is not null && Array.IndexOf(Purchasables, purchasable) is >= 0 and var place)
            Purchasables[place] = purchasable;
    }

    public class ContainerProperties;

    /// <summary>How an offer is shown. Screens derive from it to name the entries of <see cref="properties"/> that they read.</summary>
    public class ContainerOfferProperties : ContainerProperties
    {
        public string? elementId;
        public int priority;
        public float discount;
        public ContainerOfferLocalizationText[]? texts;
        public ContainerOfferLocalization[]? localizations;
        public ContainerOfferProperty[]? properties;

        /// <summary>The template.</summary>
        public string ElementId => elementId ?? "";

        /// <summary>Higher comes first.</summary>
        public int Priority => priority;

        public float Discount => discount;

        public ContainerOfferLocalizationText[] Texts => texts ?? [];

        public ContainerOfferLocalization[] Localizations => localizations ?? [];

        public ContainerOfferProperty[] Properties => properties ?? [];
    }

    /// <summary>A value as text, with the name of its type; see <see cref="ContainerPropertiesExtensions"/>.</summary>
    public sealed class ContainerOfferProperty
    {
        public string key = "";
        public string type = "";
        public string value = "";
    }

    /// <summary>The type of the text that is an offer's title.</summary>
    public const string TitleText = "offer_generic_title";

    public sealed class ContainerOfferLocalization
    {
        public string lang = "";
        public ContainerOfferLocalizationText[]? texts;

        public string Lang => lang;

        public ContainerOfferLocalizationText[] Texts => texts ?? [];
    }

    public sealed class ContainerOfferLocalizationText
    {
        public string type = "";
        public string text = "";

        public string Type => type;

        public string Text => text;
    }
}
