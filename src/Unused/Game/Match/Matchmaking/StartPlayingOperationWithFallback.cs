using Harbinet.Multiplayer;

namespace Zivazo;

public sealed class StartPlayingOperationWithFallback(IStartPlayingOperation inner, IStartPlayingOperation fallback)
    : StartPlayingOperationWithFallback<MatchmakingException>(inner, fallback);
