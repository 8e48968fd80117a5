using Harbinet.Foundation;
using Harbinet.Rules;

namespace Harbinet.Zivazo.Core.DataModel;

/// <summary>
/// Everything about one deal: who sits where, where the 32 cards lie, the contract, whose turn it is.
/// Read it freely; only the state changes that a <see cref="Rules.Game"/> applies may write it.
/// </summary>
public sealed class GameState
{
    Zone? trumpShown;

    public GameState() { }

    public GameState(GameInitializer initializer, int teamCount, int startingPlayer)
    {
        gameMode = initializer.gameMode;
        seed = initializer.randomSeed;
        numberOfPlayers = initializer.numberOfPlayers;
        gamePhase = GamePhase.Shuffle;
        allCards = [.. Card.AllCards];
        deck = new((int)ZoneId.Deck, Enumerable.Range(0, allCards.Count));
        teams = new Team[teamCount];
        for (var id = 0; id < teamCount; id++)
            teams[id] = new(id);
        players = [new(0, 0), new(1, 1), new(2, 0), new(3, 1)];
        startingPlayerId = currentPlayerId = startingPlayer;
    }

    public GameMode gameMode { get; set; }
    public Team[] teams { get; set; } = [];

    /// <summary>The 32 cards by id.</summary>
    public List<Card> allCards { get; set; } = [];

    /// <summary>The four players by seat.</summary>
    public List<Player> players { get; set; } = [];

    /// <summary>The seat on turn; -1 before the game.</summary>
    public int currentPlayerId { get; set; } = -1;

    public GamePhase gamePhase { get; set; }

    /// <summary>The first bidder while bidding, then the seat that leads the current trick.</summary>
    public int startingPlayerId { get; set; } = -1;

    /// <summary>Travels on the wire; the end of a game shows in the score, not here.</summary>
    public bool finished { get; set; }

    /// <summary>The seat that won the last complete trick; -1 before there is one.</summary>
    public int winnerId { get; set; } = -1;

    public int numberOfPlayers { get; set; } = 4;

    /// <summary>Nothing until somebody has taken.</summary>
    public Contract? contract { get; set; }

    /// <summary>Nothing until somebody has declared.</summary>
    public SetOfDeclarations? setOfDeclarations { get; set; }

    /// <summary>The undealt cards.</summary>
    public Deck? deck { get; set; }

    /// <summary>The complete tricks in order.</summary>
    public List<Trick> gameTricks { get; set; } = [];

    /// <summary>The suit led in the current trick; none before its first card.</summary>
    public SuitType? CurrentSuit { get; set; }

    public List<IScore>?[] teamScores { get; set; } = new List<IScore>?[2];

    public int seed { get; set; } = -1;

    /// <summary>The team that won the last complete trick.</summary>
    public int lastTrickTeamid { get; set; }

    /// <summary>Every zone of the game, some of them twice; find one with <see cref="GetZoneById"/>.</summary>
    public List<Zone> zones { get; set; } = [];

    /// <summary>Holds the turned-up card while a classic game is being bid.</summary>
    public Zone TrumpShown
    {
        get => trumpShown ??= new((int)ZoneId.TurnedUpCardOnTable);
        set => trumpShown = value;
    }

    public bool Started => currentPlayerId != -1;
    public int CurrentTeamId => currentPlayerId % 2;
    public Player? CurrentPlayer => players.ElementAtOrDefault(currentPlayerId);
    public Team? CurrentTeam => teams.ElementAtOrDefault(CurrentTeamId);

    /// <summary>The team that won the last complete trick, if there is one.</summary>
    public Team? Winner => winnerId < 0 ? null : teams.ElementAtOrDefault(winnerId % 2);

    /// <summary>The Queen of trump: nothing without a contract or without a trump suit.</summary>
    public Card? ZivazoCard => contract is null ? null : TrumpCard(contract, CardRank.Queen);

    /// <summary>The King of trump: nothing without a trump suit.</summary>
    public Card? RezivazoCard => contract is null
        ? throw new InvalidOperationException("Rezivazo cards cannot be request before contract proposal")
        : TrumpCard(contract, CardRank.King);

    static Card? TrumpCard(Contract contract, CardRank rank) => contract.NoTrump ? null : Card.FindCard(rank, contract.Trump);

    public Zone GetZoneById(ZoneId id)
    {
        if (zones.Count == 0)
            throw new InvalidOperationException("[Game State] Zones not initialized in GameState");
        foreach (var zone in zones)
            if ((ZoneId)zone.Id == id)
                return zone;
        throw new InvalidOperationException($"The game has no zone {id}");
    }

    /// <summary>The card that each player has on the table, by seat.</summary>
    public List<Zone> GetPlayersGames() =>
    [
        GetZoneById(ZoneId.Player1Game),
        GetZoneById(ZoneId.Player2Game),
        GetZoneById(ZoneId.Player3Game),
        GetZoneById(ZoneId.Player4Game),
    ];

    public List<Card> GetCards(IReadOnlyList<int> cardIds)
    {
        if (cardIds is null)
            throw new ArgumentException("[GetCards] - CardIds is null or empty");
        var cards = new List<Card>(cardIds.Count);
        for (var i = 0; i < cardIds.Count; i++)
            cards.Add(GameUtils.GetCardById(cardIds[i]));
        return cards;
    }

    /// <summary>
    /// The trick on the table, in play order from the leader. A seat that hasn't played gives a discard
    /// without a card when <paramref name="partialIsValid"/>, and is an error otherwise.
    /// </summary>
    public Trick GetPlayedCardSorted(bool partialIsValid)
    {
        var trick = new Trick { Discards = new(numberOfPlayers) };
        for (var i = 0; i < numberOfPlayers; i++)
        {
            var player = players[(startingPlayerId + i) % numberOfPlayers];
            var onTable = player.Game.cardList;
            if (onTable.Count == 0 && !partialIsValid)
                throw new InvalidOperationException("[GetPlayedCardSorted] - CardList is null or empty");
            trick.Discards.Add(new(player.Id, onTable.Count == 0 ? null : GameUtils.GetCardById(onTable[0])));
        }
        return trick;
    }

    /// <summary>The seats in turn order from <see cref="startingPlayerId"/>.</summary>
    public List<int> GetOrderedPlayersId()
    {
        var seats = new List<int>(numberOfPlayers);
        for (var i = 0; i < numberOfPlayers; i++)
            seats.Add((startingPlayerId + i) % numberOfPlayers);
        return seats;
    }

    /// <summary>Whether the seat is the last of a round: the one just before <see cref="startingPlayerId"/>.</summary>
    public bool ClosesRound(int seat) => seat + 1 == (startingPlayerId == 0 ? numberOfPlayers : startingPlayerId);

    public int NextSeat(int seat) => (seat + 1) % numberOfPlayers;

    /// <summary>Whether the cards hold both the King and the Queen of trump.</summary>
    public bool ContainsRezivazo(IReadOnlyCollection<Card>? cards) =>
        cards is { Count: > 0 } && ZivazoCard is { } queen && cards.Contains(queen) && cards.Contains(RezivazoCard);

    public string GetPrintablePlayers() => string.Concat(players.Select((player, index) => $"player{index}:{player}|"));

    public override string ToString() =>
        $"[GameState: Started={Started}, CurrentTeamId={CurrentTeamId}, CurrentPlayer={CurrentPlayer}, CurrentTeam={CurrentTeam}, " +
        $"CurrentSuit={CurrentSuit}, Winner={Winner}, GameMode={gameMode}, Players={GetPrintablePlayers()}, gamePhase={gamePhase}, " +
        $"startingPlayer={startingPlayerId}, Contract={contract}, Tricks={gameTricks.JoinToString()}]";
}
