using Harbinet.Home;

namespace Harbinet.Social;

/// <summary>From the first showing of the home on, friends can invite the player, wherever the player goes then.</summary>
sealed class InvitationsOnTheHome : IHomeFeature
{
    public void AddTo(HomeParts home) => home.AddResident<Beginning>();

    sealed class Beginning : Component
    {
        protected override void OnStart() => _ = ServiceLocator.DuelsRequestReceivedController;
    }
}
