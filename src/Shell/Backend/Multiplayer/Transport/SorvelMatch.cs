using Harbinet.Protocol.Matches;

namespace Harbinet.Multiplayer.Transport;

/// <summary>A joined match, known by its alias: the first id, which stays when the server moves the match to another.</summary>
public interface ISorvelMatch
{
    bool Authoritative { get; }

    /// <summary>The alias.</summary>
    string Id { get; }

    string Label { get; }
    IReadOnlyList<SorvelMatchmakerPresence> Presences { get; }
    void UpdatePresences(MatchPresenceEvent change);
    int Size { get; }
    SorvelMatchmakerPresence Self { get; }
    string Alias { get; }

    /// <summary>The id under which the server runs the match now.</summary>
    string UnderlyingMatchId { get; }

    bool WasMigrated { get; }
}

public sealed class SorvelMatch(JoinedMatch match) : ISorvelMatch
{
    string? alias;

    public bool Authoritative => match.authoritative;
    public string Id => Alias;
    public string Label => match.label;
    public IReadOnlyList<SorvelMatchmakerPresence> Presences => match.presences;
    public int Size => match.size;
    public SorvelMatchmakerPresence Self => match.self;
    public string Alias => alias ??= MatchLabel.Read(Label)?.alias is { Length: > 0 } named ? named : UnderlyingMatchId;
    public string UnderlyingMatchId => match.matchId;
    public bool WasMigrated => Alias != UnderlyingMatchId;

    public void UpdatePresences(MatchPresenceEvent change) =>
        match.presences = [.. match.presences.Except(change.leaves).Union(change.joins)];

    public void UpdateInternalMatch(JoinedMatch joined)
    {
        match = joined;
        alias = null;
    }
}
