namespace Harbinet.Zivazo.Core.DataModel;

/// <summary>Where a deal stands. It ends where it began, in <see cref="Shuffle"/>; <see cref="Finished"/> is never reached.</summary>
public enum GamePhase : byte
{
    Undefined = 0,
    Shuffle = 1,
    FirstTurnForContractProposal = 2,
    SecondTurnForContractProposal = 3,
    Play = 4,
    Finished = 5,
}
