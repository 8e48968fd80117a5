using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Tests;

/// <summary>
/// A deal in mid-play, laid out by hand. Cards are written as rank and suit, "10H" or "JS"; spades are trumps and
/// seat 0 took the contract unless told otherwise.
/// </summary>
sealed class TestDeal
{
    static readonly string[] Ranks = ["7", "8", "9", "10", "J", "Q", "K", "A"];

    public TestDeal(GameMode mode = GameMode.Zivazo, SuitType trump = SuitType.Spades, int taker = 0)
    {
        State = new GameState(new GameInitializer(new MatchState(), 0, mode, 4), 2, 0) { gamePhase = GamePhase.Play };
        Game.CreateZones(State);
        Score = ScoreCalculatorFactory.GetScoreCalculator(mode);
        Validator = ValidatorUtils.GetValidator(mode, Score);
        State.contract = new Contract { Taken = true, Subscriber = taker, TargetScore = 81, Trump = trump };
    }

    public GameState State { get; }
    public IScoreCalculator Score { get; }
    public IActionValidator Validator { get; }

    public static Card Card(string text) =>
        Zivazo.Core.DataModel.Card.AllCards[Array.IndexOf(Ranks, text[..^1]) + 8 * "HDCS".IndexOf(text[^1])];

    public static List<Card> Cards(string text) => [.. text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(Card)];

    /// <summary>The card that a move plays, in the same notation.</summary>
    public static string? Name(GameAction? move) =>
        move is PlayCard play ? Ranks[play.SelectedCard % 8] + "HDCS"[play.SelectedCard / 8] : null;

    public TestDeal Hand(int seat, string cards)
    {
        State.players[seat].Hand.cardList = Cards(cards).ConvertAll(card => card.Id);
        return this;
    }

    /// <summary>A completed trick, in play order from its leader.</summary>
    public TestDeal Trick(int leader, string cards)
    {
        var trick = new Trick();
        foreach (var card in Cards(cards))
            trick.Discards.Add(new((leader + trick.Discards.Count) % 4, card));
        State.gameTricks.Add(trick);
        return this;
    }

    /// <summary>The cards on the table, in play order from the leader; the next seat is to move.</summary>
    public TestDeal Table(int leader, string cards = "")
    {
        var played = Cards(cards);
        State.startingPlayerId = leader;
        State.CurrentSuit = played.FirstOrDefault()?.Suit;
        for (var i = 0; i < played.Count; i++)
            State.players[(leader + i) % 4].Game.cardList = [played[i].Id];
        State.currentPlayerId = (leader + played.Count) % 4;
        return this;
    }

    /// <summary>Deals the cards that nobody has yet to the seats without a hand, so that the table is complete.</summary>
    public TestDeal DealRest(int perHand = 8)
    {
        var used = State.players.SelectMany(player => player.Hand.cardList.Concat(player.Game.cardList))
            .Concat(State.gameTricks.SelectMany(trick => trick.Discards).Select(discard => discard.card!.Id)).ToHashSet();
        var rest = new Queue<int>(Enumerable.Range(0, 32).Where(id => !used.Contains(id)));
        foreach (var player in State.players.Where(player => player.Hand.cardList.Count == 0))
        {
            for (var i = player.Game.cardList.Count; i < perHand && rest.Count > 0; i++)
                player.Hand.cardList.Add(rest.Dequeue());
        }

        return this;
    }
}
