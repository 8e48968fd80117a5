using Harbinet.Sorvel.Purchasing;
using Harbinet.Store.Backend;

namespace Zivazo;

/// <summary>Names a track above its chests, and leads to its popup while the player hasn't bought it.</summary>
public sealed class PassTrackHeader : Component
{
    SceneObject check = null!, buy = null!;
    MonthlyPassChestType track;

    bool IsOwned => track switch
    {
        MonthlyPassChestType.Free => true,
        MonthlyPassChestType.Paid => Pass.PassPurchased,
        _ => Pass.ExtraPassPurchased,
    };

    static MonthlyPassDataGetter Pass => ServiceLocator.MonthlyPassDataGetter;

    public static Element Build(MonthlyPassChestType track, Action? buy, Action<PassTrackHeader> take)
    {
        var name = MonthlyPassChest.NameOf(track);
        return Driven<PassTrackHeader>(header => DarkPlate(
                Icon($"pass/ticket-{name}", 104).At(new Vector2(0, 1), 78, -56),
                WhiteText($"pass_{name}".GetLocalization(), 36, color: track == MonthlyPassChestType.Paid ? Theme.Sun : Color.White,
                    align: TextAlignment.CapitalLeft)
                    .Top(60, 28).Do(static title => (title.RectTransform!.OffsetMin, title.RectTransform.OffsetMax) =
                        (title.RectTransform.OffsetMin with { X = 158 }, title.RectTransform.OffsetMax with { X = -10 })),
                IconAndText("ui/step-done", 44, null, WhiteText("pass_yours".GetLocalization(), 28, FontWeight.Bold, color: Theme.Mist))
                    .Bottom(72, 18, 16).Do(built => header.check = built),
                TealButton("", buy, size: 32).Named($"buy-{name}").Bottom(76, 16, 18).Do(built => header.buy = built)))
            .Do(built =>
            {
                built.GetComponent<PassTrackHeader>()!.track = track;
                take(built.GetComponent<PassTrackHeader>()!);
            });
    }

    public void Fill()
    {
        check.SetActive(IsOwned);
        buy.SetActive(!IsOwned);
        var id = track == MonthlyPassChestType.Paid ? Pass.MonthlyPassIAPVg
            : Pass.PassPurchased ? Pass.MonthlyExtraPassDiscountedIAPVg : Pass.MonthlyExtraPassIAPVg;
        if (!IsOwned && Services.GetIfExists<ISorvelPurchasing>()?.GetPurchasableCached(id) is { Costs: [var price, ..] } purchasable)
            (buy.GetComponentInChildren<PurchasableCostVisualizer>(includeInactive: true) ?? StoreKit.PriceOn(buy))
                .Visualize(purchasable, price);
    }
}
