using System.Globalization;
using Harbinet.Sorvel.Purchasing;

namespace Zivazo.StoreV2;

/// <summary>A container as the section store knows it.</summary>
public sealed class GSData_StoreSection
{
    public string? _id;
    public string? type;
    public string? subtype;
    public string? from;
    public string? to;
    public string[] elements = [];
    public bool showTimer;
    public string? locTitleKey;
    public int priority;
    public GSData_PopupInfo? popup;
    public bool reloadAfterPurchase;

    /// <summary>What a store without sections still shows.</summary>
    public static GSData_StoreSection DefaultChestSection { get; } = new()
    {
        type = "FREECHEST",
        elements = ["FreeChest"],
        locTitleKey = "store_section_title_freechest",
        from = "2019-03-01T23:00:00.000Z",
        to = "2099-03-20T22:52:00.000Z",
    };

    public string? Id => _id;
    public string? Type => type;
    public string? Subtype => subtype;
    public bool HasSubtype => !string.IsNullOrEmpty(subtype);
    public string? From => from;
    public string? To => to;
    public string[] Elements => elements;
    public bool ShowTimer => showTimer;
    public string? LocTitleKey => locTitleKey;
    public int Priority => priority;
    public GSData_PopupInfo? Popup => popup;
    public bool IsPopup => !string.IsNullOrEmpty(popup?.scene);
    public bool ReloadAfterPurchase => reloadAfterPurchase;
    public DateTime StartValidity => InUtc(from);
    public DateTime EndValidity => InUtc(to);

    public static explicit operator GSData_StoreSection(ContainerInstance container) => new()
    {
        _id = container.id,
        elements = [.. container.Purchasables.Select(purchasable => purchasable.id)],
        from = container.window?.StartUtc().ToString("s", CultureInfo.InvariantCulture),
        to = container.window?.EndUtc().ToString("s", CultureInfo.InvariantCulture),
    };

    public void RemoveElement(string id)
    {
        if (Array.IndexOf(elements, id) is >= 0 and var place)
            elements = [.. elements[..place], .. elements[(place + 1)..]];
    }

    // These dates are in UTC whether they say so or not.
    static DateTime InUtc(string? text) => DateTime.SpecifyKind(DateRange.ParseStringToDate(text), DateTimeKind.Utc);
}

/// <summary>A purchasable as the section store knows it.</summary>
public sealed class GSData_StoreElement
{
    public string _id = "";
    public string? prefabStore;
    public string? popupScene;

    /// <summary>The id of its cost; for real money, that of the product.</summary>
    public string? vgCost;

    public string? vgPrize;
    public int discount;
    public string[]? activableGOs;
    public int maxQuantity;
    public string? locTitleKey;
    public bool saveOnline;

    public string Id => _id;
    public string? PrefabStore => prefabStore;
    public string? PopupScene => popupScene;
    public string? VgCost => vgCost;
    public string? VgPrize => vgPrize;
    public int Discount => discount;
    public string[]? ActivableGOs => activableGOs;
    public string? LocTitleKey => locTitleKey;
    public bool SaveOnline => saveOnline;

    /// <summary>-1 without a limit.</summary>
    public int MaxQuantity => maxQuantity == 0 ? -1 : maxQuantity;

    public bool IsActivable(string name) => activableGOs?.Contains(name) == true;
}

public sealed class GSData_PopupInfo
{
    public string? scene;
    public string? icon;

    public string? Scene => scene;
    public string? Icon => icon;
}
