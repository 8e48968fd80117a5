using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;

namespace ZivazoV2;

/// <summary>What a finished deal adds to the statistics of the match.</summary>
public partial class GameLoop
{
    void UpdateStats()
    {
        var stats = matchConfig.matchStatistics;
        var state = game.GameState;
        var score = matchState.scores[^1];
        CountTricks(stats, state);
        CountDeclarations(stats, state, score);
        if (state.contract is { } contract)
            CountContract(stats, state, contract, score);
        stats.playManches++;
    }

    void CountTricks(MatchStatistics stats, GameState state)
    {
        var tricks = state.gameTricks;
        if (tricks.Count == 0)
            return;
        if (tricks.TrueForAll(trick => GetPlayerTeam(trick.winnerPlayerId) == MyTeamId))
            stats.capots++;
        if (tricks.TrueForAll(trick => trick.winnerPlayerId == room.MyIndex))
            stats.general++;
        if (state.lastTrickTeamid == MyTeamId)
            stats.dixDeDers++;
        if (tricks[^1].winnerPlayerId == room.MyIndex)
            stats.personalDixDeDers++;

        var trump = state.contract?.Trump ?? SuitType.Undefined;
        stats.takeTrumpTen += TricksWonWith(CardRank.Ten);
        stats.takeTrumpQueen += TricksWonWith(CardRank.Queen);
        stats.takeTrumpKing += TricksWonWith(CardRank.King);

        int TricksWonWith(CardRank rank) => Card.FindCard(rank, trump) is not { } card
            ? 0
            : tricks.Count(trick => trick.winnerPlayerId == room.MyIndex && trick.Discards.Exists(discard => discard.card == card));
    }

    void CountDeclarations(MatchStatistics stats, GameState state, GameFinalScore score)
    {
        if (state.setOfDeclarations is not { } set)
            return;
        if (set.GetDeclarationsWinningTeamID() == MyTeamId)
            stats.declarations += set.declarations.Count(declaration => declaration.Declarator == room.MyIndex);
        if (score.declarationsScore[MyTeamId] <= 0)
            return;
        foreach (var declaration in set.GetDeclarationsByTeamId(MyTeamId))
            switch (declaration.DeclarationType.Flatten(), declaration.Cards.Count, declaration.Cards[0].Rank)
            {
                case (DeclarationType.Sequence, 3, _): stats.suite3++; break;
                case (DeclarationType.Sequence, 4, _): stats.suite4++; break;
                case (DeclarationType.Sequence, 5, _): stats.suite5++; break;
                case (DeclarationType.Carre, _, CardRank.Nine): stats.carre9++; break;
                case (DeclarationType.Carre, _, CardRank.Jack): stats.carreJ++; break;
                case (DeclarationType.Carre, _, _): stats.carreAQ++; break;
            }
    }

    void CountContract(MatchStatistics stats, GameState state, Contract contract, GameFinalScore score)
    {
        var team = state.teams[MyTeamId];
        if (team.gotRezivazo && !contract.NoTrump)
            stats.rezivazos += contract.AllTrump ? team.countRezivazo : 1;

        var isAttack = GetPlayerTeam(contract.Subscriber) == MyTeamId;
        if (isAttack)
            stats.declareContract++;
        if (contract.Subscriber == room.MyIndex)
            CountOwnContract(stats, contract);
        if (score.WinnerTeam != MyTeamId)
            return;
        if (isAttack)
            stats.attackWin++;
        else
            stats.defenseWin++;
        switch (contract.Trump)
        {
            case SuitType.Hearts: stats.manchesWinTrumpHearts++; break;
            case SuitType.Diamonds: stats.manchesWinTrumpDiamonds++; break;
            case SuitType.Spades: stats.manchesWinTrumpSpades++; break;
            case SuitType.Clubs: stats.manchesWinTrumpClubs++; break;
        }
    }

    static void CountOwnContract(MatchStatistics stats, Contract contract)
    {
        if (contract.Double)
            stats.callCoinche++;
        else if (contract.ReDouble)
            stats.callSurcoinche++;
        switch (contract.Trump)
        {
            case SuitType.Hearts: stats.atoutHearts++; break;
            case SuitType.Diamonds: stats.atoutDiamonds++; break;
            case SuitType.Clubs: stats.atoutClubs++; break;
            case SuitType.Spades: stats.atoutSpade++; break;
        }
    }
}
