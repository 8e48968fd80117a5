using Harbinet.Competition;

namespace Zivazo;

public sealed partial class DerivaDezuri
{
    public TournamentHistoryItem[] tournamentHistory = [];
}
