namespace Zivazo;

/// <summary>Whether a match is entered again, and how long the player was away.</summary>
public sealed record RejoinData(bool IsRejoin, double SecondsFromLeave);
