using Harbinet.Players;

namespace Harbinet.Tournament;

/// <summary>Fills the player's cabinet at the start.</summary>
public sealed class TrophiesDataGetter() : BaseRunTimeTypedDataGetter<PlayerTrophies>(PlayerTrophies.Module)
{
    protected override void OnDataReceived(PlayerTrophies data) => ServiceLocator.RuzuraDeze?.Trophies = new(data);
}
