using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Sorvel.Purchasing;

namespace Harbinet.Store.StoreV3;

/// <summary>Tells analytics each time that its section comes wholly into view.</summary>
public class StoreSectionDisplayAnalyticSender : Component
{
    ScrollRect? list;
    ContainerInstance? shown;
    bool isInView;

    public void SetData(ScrollRect scroll, ContainerInstance container)
    {
        list?.OnValueChanged.RemoveListener(Look);
        (list, shown, isInView) = (scroll, container, false);
        list.OnValueChanged.AddListener(Look);
        Look(default);
    }

    protected override void OnDisable() => list?.OnValueChanged.RemoveListener(Look);

    protected virtual void SendAnalytic(ContainerInstance container)
    {
        var id = container.id.PurchasingAnalyticsId();
        string[] purchasables = [.. container.Purchasables.Select(purchasable => purchasable.Key.PurchasingAnalyticsId())];
        var seen = new OffersDisplayoffer(OffersDisplayoffer_DisplayType.embedded, id, purchasables);
        ServiceLocator.Analytics.SendEvent(seen, Feature.Store, new OfferCtx(id));
    }

    void Look(Vector2 position)
    {
        var (own, view) = (HeightsOf(RectTransform), HeightsOf(list!.RectTransform));
        var wasInView = isInView;
        isInView = own.Top < view.Top && own.Bottom > view.Bottom;
        if (isInView && !wasInView)
            SendAnalytic(shown!);
    }

    static (float Bottom, float Top) HeightsOf(RectTransform rect)
    {
        Span<Vector2> corners = stackalloc Vector2[4];
        rect.GetWorldCorners(corners);
        return (corners[0].Y, corners[2].Y);
    }
}

/// <summary>The same for the carousel, which tells of the offer that it shows, and again when it turns to another.</summary>
public sealed class StoreSectionOfferDisplayAnalyticSender : StoreSectionDisplayAnalyticSender
{
    ContainerInstance[] _offerContainers = [];
    int _index;

    public void SetData(ScrollRect scroll, ContainerInstance[] containers)
    {
        (_offerContainers, _index) = (containers, 0);
        SetData(scroll, containers[0]);
    }

    protected override void OnStart() => GetComponent<HomeOfferSection>()!.OfferIndexChange.AddListener(index =>
    {
        _index = index;
        SendAnalytic(_offerContainers[index]);
    });

    protected override void SendAnalytic(ContainerInstance container) => base.SendAnalytic(_offerContainers[_index]);
}
