using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Tests;

public class DeclarationTests
{
    [Theory]
    [InlineData("9H 10H JH QH KH KS KD KC", false, "FourOfAKind KH KS KD KC, Fourth 9H 10H JH QH")]
    [InlineData("7S 8S 9S 10S JS QS KS AS", false, "Fifth 10S JS QS KS AS")]
    [InlineData("KC 7C 9C 8C JC QC", false, "Third 7C 8C 9C, Third JC QC KC")]
    [InlineData("9H 9D 9C 9S 10S JS", false, "FourOfNines 9H 9D 9C 9S")]
    [InlineData("9H 9D 9C 9S 10S JS", true, "Third 9S 10S JS")]
    [InlineData("JH JD JC JS 7H 7D 7C 7S", false, "FourOfJacks JH JD JC JS")]
    [InlineData("7H 8H 10H JH KH AH", false, "")]
    public void AHandIsSearchedForFoursThenForSequences(string hand, bool skipNines, string expected)
    {
        var found = new DeclarationManager().GetPossibleDeclarations(Deal.Cards(hand), 2, skipNines);
        Assert.All(found, made => Assert.Equal(2, made.Declarator));
        Assert.Equal(expected, string.Join(", ", found.Select(Print)));
    }

    [Theory]
    [InlineData("Hearts", "FourOfNines 9H 9D 9C 9S")]
    [InlineData("AllTrump", "FourOfNines 9H 9D 9C 9S")]
    [InlineData("NoTrump", "Third 9S 10S JS")]
    public void FourNinesAreOfferedUnlessThereIsNoTrump(string trump, string offered)
    {
        var game = Deal.Auction($"81 {trump}, pass, pass");
        game.GameState.players[0].Hand.cardList = [.. Deal.Ids("9H 9D 9C 9S 10S JS AH AD")];
        List<Declaration>? found = null;
        game.GameStateChange += (_, args) => found = (args.GameStateChange as CoincheTurnStateChange)?.declarations ?? found;
        game.Process(Deal.Bid("pass", 3));
        Assert.Equal(offered, Print(Assert.Single(found!)));
    }

    static string Print(Declaration made) =>
        $"{made.DeclarationType} {string.Join(' ', made.Cards.Select(card => card.PrintableRank + card.Suit.ToString()[0]))}";

    // Seat 0 holds 7H 8H 9H QH and the four Tens, and leads.
    [Theory]
    [InlineData("Third 7H 8H 9H", ActionValidity.Ok)]
    [InlineData("Third 9H 7H 8H, FourOfAKind 10H 10D 10C 10S", ActionValidity.Ok)]
    [InlineData("Third 8H 9H 10H, FourOfAKind 10H 10D 10C 10S", ActionValidity.DuplicateDeclaration)]
    [InlineData("Third 9H 10H QH", ActionValidity.DeclarationError)]
    [InlineData("Third 7H 8H 9S", ActionValidity.DeclarationError)]
    [InlineData("Third 7H 8H", ActionValidity.DeclarationError)]
    [InlineData("FourOfAKind 7H 7D 7C 7S", ActionValidity.DeclarationError)]
    [InlineData("Third 7S 8S 9S", ActionValidity.DeclarationError)]
    [InlineData("Eight 7H 8H 9H", ActionValidity.DeclarationError)]
    [InlineData("Third", ActionValidity.DeclarationError)]
    [InlineData("Third 7H 8H 9H, Third 7H 8H 9H, Third", ActionValidity.DuplicateDeclaration)]
    [InlineData("", ActionValidity.DeclarationError)]
    public void OnlyWhatTheHandHoldsCanBeDeclared(string declared, ActionValidity answer) =>
        Assert.Equal(answer, Leading().Validate(Declare(0, declared)));

    static Game Leading() => Deal.InTrick(GameMode.Coinche, "Spades", "", "7H 8H 9H QH 10H 10D 10C 10S");

    static MakeDeclaration Declare(int seat, string declared) => new()
    {
        declarations = [.. declared.Split(", ", StringSplitOptions.RemoveEmptyEntries).Select(text => text.Split(' ', 2))
            .Select(parts => new Declaration(Deal.Cards(parts.ElementAtOrDefault(1) ?? ""), Enum.Parse<DeclarationType>(parts[0]), seat))],
    };

    [Fact]
    public void ASeatDeclaresForItselfOnceAndBeforeItsFirstCard()
    {
        var game = Leading();
        Assert.Equal(ActionValidity.NotYourTurn, game.Validate(Declare(2, "Third 7H 8H 9H")));
        game.Process(Declare(0, "Third 7H 8H 9H"));
        Assert.Equal(ActionValidity.DuplicateDeclaration, game.Validate(Declare(0, "Third 7H 8H 9H")));

        game = Leading();
        game.GameState.players[0].Hand.RemoveCards([Deal.Id("QH")]);
        Assert.Equal(ActionValidity.DeclarationError, game.Validate(Declare(0, "Third 7H 8H 9H")));
    }

    [Theory]
    [InlineData("Third 7H 8H 9H", "", 0)]
    [InlineData("", "Third 7H 8H 9H", 1)]
    [InlineData("Fourth 9H 10H JH QH", "Fourth 8D 9D 10D JD", 0)]
    [InlineData("Fourth 9H 10H JH QH", "Fourth 9S 10S JS QS", 1)]
    [InlineData("Fourth 9H 10H JH QH", "Fourth 9D 10D JD QD", -1)]
    [InlineData("FourOfNines 9H 9D 9C 9S", "Fifth 10H JH QH KH AH", 0)]
    [InlineData("FourOfNines 9H 9D 9C 9S", "FourOfJacks JH JD JC JS", 1)]
    [InlineData("FourOfAKind KH KD KC KS", "FourOfAKind AH AD AC AS", 1)]
    // The order in which the cards were sent doesn't make a sequence stronger.
    [InlineData("Third 10H 9H 8H", "Third 9D 10D JD", 1)]
    public void TheBestDeclarationDecidesWhoseCount(string team0, string team1, int winner)
    {
        var game = Leading();
        foreach (var move in new[] { Declare(2, team0), Declare(3, team1) })
            if (move.declarations!.Count > 0)
                game.Process(move);
        Assert.Equal(winner, game.GameState.setOfDeclarations!.GetDeclarationsWinningTeamID());
    }
}
