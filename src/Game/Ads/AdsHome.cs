using Harbinet.Home;

namespace Harbinet.Ads;

sealed class AdsHome : IHomeFeature
{
    public void AddTo(HomeParts home)
    {
        home.AddSideButton(HomeSide.Left, 40, TelevisionLook.HomeIcon());
        home.AddCheck<AfterMatchRunnerAuthority>(CheckPlace.Both);
    }
}
