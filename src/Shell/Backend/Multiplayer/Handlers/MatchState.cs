namespace Harbinet.Multiplayer.Handlers;

/// <summary>How far a live match has come, as this client knows it.</summary>
public enum MatchState
{
    NotStarted = 0,
    Running = 1,
    Ending = 2,
    MatchOver = 3,
}
