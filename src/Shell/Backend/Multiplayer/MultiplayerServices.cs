using Harbinet.Multiplayer.Transport;

namespace Harbinet.Multiplayer;

public static class MultiplayerServices
{
    /// <summary>The transport and the matchmaker, for the registrar.</summary>
    public static object[] Providers() => [new SorvelMultiplayerServiceProvider(), new MatchMakerService()];
}
