using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Tests;

/// <summary>Short ways to write cards, and games in the middle of a trick or an auction.</summary>
static class Deal
{
    /// <summary>Reads cards as "10H AS": the rank as printed, then the suit's first letter.</summary>
    public static Card[] Cards(string text) =>
        text.Split(' ', StringSplitOptions.RemoveEmptyEntries)
            .Select(card => Card.AllCards.Single(known => card == known.PrintableRank + known.Suit.ToString()[0]))
            .ToArray();

    public static int Id(string card) => Cards(card)[0].Id;

    public static int[] Ids(string cards) => Cards(cards).Select(card => card.Id).ToArray();

    public static Game New(GameMode mode, int starter = 0, int targetScore = 1001) =>
        Game.CreateFakeGame(new(new(targetScore), 0, mode, 4), starter, Enumerable.Range(0, 32));

    /// <summary>"Spades", "AllTrump" or "NoTrump", taken by seat 0 for 80.</summary>
    public static Contract Contract(string trump) => new()
    {
        Taken = true,
        TargetScore = 81,
        Trump = Enum.TryParse<SuitType>(trump, out var suit) ? suit : SuitType.Undefined,
        AllTrump = trump == "AllTrump",
        NoTrump = trump == "NoTrump",
        CardId = -1,
    };

    /// <summary>Seat 0 has led, the cards on the table lie in play order, and the next seat holds the hand.</summary>
    public static Game InTrick(GameMode mode, string trump, string table, string hand)
    {
        var game = New(mode);
        var state = game.GameState;
        var played = Cards(table);
        state.gamePhase = GamePhase.Play;
        state.contract = Contract(trump);
        state.CurrentSuit = played.Length == 0 ? null : played[0].Suit;
        state.currentPlayerId = played.Length;
        for (var seat = 0; seat < played.Length; seat++)
            state.players[seat].Game.AddCards([played[seat].Id]);
        state.players[played.Length].Hand.AddCards(Ids(hand));
        return game;
    }

    /// <summary>A Coinche game after its deal and these bids: "100 Hearts", "pass" or "coinche", parted by commas.</summary>
    public static Game Auction(string bids, int starter = 0)
    {
        var game = New(GameMode.Coinche, starter);
        game.Process(new StartGame());
        foreach (var bid in bids.Split(", ", StringSplitOptions.RemoveEmptyEntries))
        {
            var move = Bid(bid, game.GameState.currentPlayerId);
            Assert.Equal(ActionValidity.Ok, game.Validate(move));
            game.Process(move);
        }
        return game;
    }

    public static GameAction Bid(string bid, int seat)
    {
        if (bid == "pass")
            return new JePasseContractCoinche { PlayerId = seat };
        if (bid == "coinche")
            return new JeCoincheContractCoinche { PlayerId = seat };
        var parts = bid.Split(' ');
        return new JePrendsContractCoinche
        {
            PlayerId = seat,
            Value = (TargetScoreZivazoCoinche)int.Parse(parts[0]),
            Trump = Enum.Parse<ContractSuit>(parts[1]),
        };
    }
}
