using Harbinet.Home;

namespace Harbinet.Events.Adventure;

sealed class AdventureHome : IHomeFeature
{
    public void AddTo(HomeParts home) => home.AddResident<AdventureEvent>();
}
