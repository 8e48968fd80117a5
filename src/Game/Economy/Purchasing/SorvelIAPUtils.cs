using Harbinet.Billing;

namespace Harbinet.Sorvel.Purchasing.Engine.Purchaser;

/// <summary>Prices in real money: how they are written, and what is left of them after tax and the billing's share.</summary>
public static class SorvelIAPUtils
{
    const float OwnShare = 0.7f;

    static readonly string[] CurrenciesWithLeftSymbol = ["USD", "BRL"];

    // Symbols that are read from right to left are spelled by their code points. Most end in the mark for that.
    static readonly Dictionary<string, string> Lookup = Table<string>(
        ("AED", "\u062F.\u0625.\u200F"), ("AFN", "\u060B"), ("ALL", "Lek"), ("AMD", "դր."),
        ("ARS AUD BND CAD CLP COP MXN NZD SGD USD", "$"),
        ("AZN", "man."), ("BAM", "KM"), ("BDT", "৳"), ("BGN", "лв."), ("BHD", "\u062F.\u0628.\u200F"), ("BOB", "$b"), ("BRL", "R$"),
        ("BYR RUB", "р."), ("BZD", "BZ$"), ("CHF", "fr."), ("CNY JPY", "¥"), ("CRC", "₡"), ("CSD RSD", "Din."), ("CZK", "Kč"),
        ("DKK ISK", "kr."), ("DOP", "RD$"), ("DZD", "DZD"), ("EEK NOK SEK", "kr"), ("EGP", "\u062C.\u0645.\u200F"), ("ETB", "ETB"),
        ("EUR", "€"), ("GBP", "£"), ("GEL", "Lari"), ("GTQ", "Q"), ("HKD", "HK$"), ("HNL", "L."), ("HRK", "kn"), ("HUF", "Ft"),
        ("IDR", "Rp"), ("ILS", "₪"), ("INR NPR", "रु"), ("IQD", "\u062F.\u0639.\u200F"), ("IRR", "\u0631\u064A\u0627\u0644"), ("JMD", "J$"),
        ("JOD", "\u062F.\u0627.\u200F"), ("KES", "S"), ("KGS", "сом"), ("KHR", "៛"), ("KRW", "₩"), ("KWD", "\u062F.\u0643.\u200F"),
        ("KZT", "Т"), ("LAK", "₭"), ("LBP", "\u0644.\u0644.\u200F"), ("LKR", "රු."), ("LTL", "Lt"), ("LVL", "Ls"),
        ("LYD", "\u062F.\u0644.\u200F"), ("MAD", "\u062F.\u0645.\u200F"), ("MKD", "ден."), ("MNT", "₮"), ("MOP", "MOP"), ("MVR", "\u0783."),
        ("MYR", "RM"), ("NIO", "N"), ("OMR", "\u0631.\u0639.\u200F"), ("PAB", "B/."), ("PEN", "S/."), ("PHP", "PhP"), ("PKR", "Rs"),
        ("PLN", "zł"), ("PYG", "Gs"), ("QAR", "\u0631.\u0642.\u200F"), ("RON", "lei"), ("RWF", "RWF"), ("SAR", "\u0631.\u0633.\u200F"),
        ("SYP", "\u0644.\u0633.\u200F"), ("THB", "฿"), ("TJS", "т.р."), ("TMT", "m."), ("TND", "\u062F.\u062A.\u200F"), ("TRY", "TL"),
        ("TTD", "TT$"), ("TWD", "NT$"), ("UAH", "₴"), ("UYU", "$U"), ("UZS", "so'm"), ("VEF", "Bs."), ("VND", "₫"), ("XOF", "XOF"),
        ("YER", "\u0631.\u064A.\u200F"), ("ZAR", "R"), ("ZWL", "Z$"));

    static readonly Dictionary<string, float> VatByCountry = Table(
        ("LU", 0.17f), ("MT", 0.18f), ("CY DE HR", 0.19f), ("AT BG EE FR GB SK", 0.20f), ("BE CZ ES LT LV NL", 0.21f), ("IT SI", 0.22f),
        ("GR IE PL PT", 0.23f), ("FI RO", 0.24f), ("DK SE", 0.25f), ("HU", 0.27f));

    /// <param name="defaultPrice">Stands in for a price of a cent or less.</param>
    /// <param name="discount">In percent; unless it is 0, the text is that of the price before it.</param>
    public static string FormatProductPrice(Product product, decimal defaultPrice = 0, float discount = 0)
    {
        var price = product.Metadata is { LocalizedPrice: > 0.01m and var own } ? own : defaultPrice;
        return FormatPrice(discount == 0 ? price : PriceBeforeDiscount(price, discount), product.Metadata?.IsoCurrencyCode);
    }

    public static string FormatPrice(decimal price, string? isoCode) => CurrencySymbolLeft(isoCode)
        ? $"{GetCurrencySymbol(isoCode)} {CoreEngineFormatter.FormatPrice(price)}"
        : $"{CoreEngineFormatter.FormatPrice(price)} {GetCurrencySymbol(isoCode)}";

    /// <summary>Rounded to a price that ends in 49 or 99.</summary>
    public static decimal PriceBeforeDiscount(decimal price, float discount)
    {
        var exact = (float)price / (1 + discount * -0.01f);
        var whole = MathF.Floor(exact);
        return (decimal)whole + (exact - whole >= 0.5f ? 0.99m : 0.49m);
    }

    public static string GetCurrencySymbol(string? isoCode) => isoCode is null ? "" : Lookup.GetValueOrDefault(isoCode, isoCode);

    public static bool CurrencySymbolLeft(string? isoCode) => CurrenciesWithLeftSymbol.Contains(isoCode);

    public static float GetNetPrice(ProductMetadata metadata, string? country) => GetNetPrice(metadata.LocalizedPrice, country);

    public static float GetNetPrice(decimal price, string? country) => (float)price / (1 + GetVat(country)) * OwnShare;

    /// <param name="country">Two capitals; anything else has no tax.</param>
    public static float GetVat(string? country) => VatByCountry.GetValueOrDefault(country ?? "");

    public static bool IsSku(string? text) => text?.StartsWith(Application.Identifier.ToLowerInvariant(), StringComparison.Ordinal) == true;

    static Dictionary<string, T> Table<T>(params (string Codes, T Value)[] rows) =>
        rows.SelectMany(row => row.Codes.Split(' '), (row, code) => (code, row.Value)).ToDictionary();
}
