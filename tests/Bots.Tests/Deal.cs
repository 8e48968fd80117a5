using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Tests;

/// <summary>
/// A deal laid out by hand: cards are written "JS" or "10H", lists with blanks between. Seat 0 leads unless the
/// table says otherwise.
/// </summary>
public sealed class Deal
{
    public Deal(GameMode mode = GameMode.Zivazo, GamePhase phase = GamePhase.Play)
    {
        Game = Game.CreateFakeGame(new GameInitializer(new MatchState(1001), 0, mode, 4), 0, [.. Enumerable.Range(0, 32)]);
        State.gamePhase = phase;
    }

    public Game Game { get; }

    public GameState State => Game.GameState;

    public IActionValidator Validator => Game.actionValidator;

    public IScoreCalculator Score => ScoreCalculatorFactory.GetScoreCalculator(State.gameMode);

    public static List<Card> Cards(string cards) => [.. cards.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(OneCard)];

    public static Card OneCard(string card) =>
        Card.FindCard((CardRank)Card.ranks.IndexOf(card[..^1]), (SuitType)"HDCS".IndexOf(card[^1]))
        ?? throw new ArgumentException($"\"{card}\" is no card");

    public Deal Contract(SuitType trump, int taker = 0, int value = 81, bool allTrump = false, bool noTrump = false, bool coinched = false)
    {
        State.contract = new Contract(true, taker, value, trump, -1, coinched, false, allTrump, noTrump);
        return this;
    }

    public Deal Hand(int seat, string cards)
    {
        State.players[seat].Hand.cardList = Cards(cards).ConvertAll(card => card.Id);
        return this;
    }

    /// <summary>A finished trick, in play order from its leader.</summary>
    public Deal Played(int leader, string cards)
    {
        State.gameTricks.Add(new Trick { Discards = [.. Cards(cards).Select((card, index) => new Discard((leader + index) % 4, card))] });
        return this;
    }

    /// <summary>The trick on the table, in play order from its leader; the next seat is on turn.</summary>
    public Deal Table(int leader, string cards)
    {
        var onTable = Cards(cards);
        for (var i = 0; i < onTable.Count; i++)
            State.players[(leader + i) % 4].Game.cardList = [onTable[i].Id];
        State.CurrentSuit = onTable.Count == 0 ? null : onTable[0].Suit;
        State.startingPlayerId = leader;
        State.currentPlayerId = (leader + onTable.Count) % 4;
        return this;
    }

    /// <summary>Deals the cards that nobody has yet to the seats without a hand.</summary>
    public Deal Rest(int perHand = 8)
    {
        var seen = State.gameTricks.SelectMany(trick => trick.Discards).Select(discard => discard.card!.Id)
            .Concat(State.players.SelectMany(player => player.Hand.cardList.Concat(player.Game.cardList)))
            .ToHashSet();
        var rest = new Queue<int>(Enumerable.Range(0, 32).Where(id => !seen.Contains(id)));
        foreach (var player in State.players.Where(player => player.Hand.cardList.Count == 0))
        {
            for (var i = player.Game.cardList.Count; i < perHand && rest.Count > 0; i++)
                player.Hand.cardList.Add(rest.Dequeue());
        }

        return this;
    }

    /// <summary>The card that the bot plays for the seat on turn, or "none".</summary>
    public string CardOf(IBot bot) =>
        CardOf(bot.CalculateMove(State.currentPlayerId, State, Game.actionValidator));

    public static string CardOf(GameAction? move) =>
        move is PlayCard play ? Name(GameUtils.GetCardById(play.SelectedCard)) : "none";

    public T BidOf<T>(IBot bot, int seat = 0, string turnedUp = "7H") where T : GameAction =>
        Assert.IsType<T>(bot.CalculateContractProposal(seat, State, Game.actionValidator, OneCard(turnedUp).Id));

    /// <summary>A bid in words: "90 Hearts", a Zivazo taker's suit, or "pass".</summary>
    public string BidOf(IBot bot, int seat = 0, string turnedUp = "7H") =>
        Name(bot.CalculateContractProposal(seat, State, Game.actionValidator, OneCard(turnedUp).Id));

    public static string Name(GameAction? bid) => bid switch
    {
        JePrendsContractCoinche taken => $"{(int)taken.Value} {taken.Trump}",
        ContractProposalZivazo { isPassed: false } taken => taken.Trump.ToString(),
        JePasseContractCoinche or ContractProposalZivazo => "pass",
        _ => bid?.ToString() ?? "none",
    };

    static string Name(Card card) => card.PrintableRank + card.Suit.ToString()[0];
}
