using Harbinet.Home;

namespace Harbinet.Events;

/// <summary>The events' tile, and the popup that tells of a new one. The events themselves are added by their features.</summary>
sealed class EventsHome : IHomeFeature
{
    public void AddTo(HomeParts home)
    {
        HomePanelEventController tile = null!;
        home.AddTile(10, HomePanelEventController.Build().Out<HomePanelEventController>(built => tile = built));
        home.AddCheck<SpecialEventInfoAuthority>(CheckPlace.Home, check => check.homePanelEventController = tile);
    }
}
