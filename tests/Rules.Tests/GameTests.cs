using Harbinet.Rules;
using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Tests;

public class GameTests
{
    static Game Create(int seed, int starter = -1, GameMode mode = GameMode.Zivazo) =>
        Game.CreateGame(new(new(1001), seed, mode, 4), starter);

    // Clients that are already out there deal these cards from these seeds.
    [Theory]
    [InlineData(0, 2, new[] { 1, 19, 18, 2, 21, 7, 3, 27, 28, 10, 24, 26, 4, 20, 14, 13, 0, 17, 8, 12, 9, 22, 6, 30, 11, 29, 15, 5, 16, 31, 25, 23 })]
    [InlineData(-7, 1, new[] { 11, 7, 26, 21, 30, 14, 13, 3, 4, 25, 16, 24, 0, 17, 5, 31, 6, 15, 2, 8, 22, 9, 29, 20, 23, 28, 18, 10, 1, 19, 27, 12 })]
    public void ASeedAlwaysGivesTheSameDeal(int seed, int starter, int[] deck)
    {
        Assert.Equal(deck, Create(seed).GameState.deck!.cardList);
        Assert.Equal(starter, Create(seed).GameState.startingPlayerId);
        Assert.Equal(deck, Create(seed, starter: 3).GameState.deck!.cardList);
        Assert.Equal(3, Create(seed, starter: 3).GameState.startingPlayerId);
    }

    [Fact]
    public void AClassicDealGivesFiveCardsAndTurnsOneUp()
    {
        var game = Create(0);
        game.Process(new StartGame());
        var state = game.GameState;
        Assert.Equal([3, 27, 28, 0, 17], state.players[0].Hand.cardList);
        Assert.Equal([10, 24, 26, 8, 12], state.players[1].Hand.cardList);
        Assert.Equal([1, 19, 18, 4, 20], state.players[2].Hand.cardList);
        Assert.Equal([2, 21, 7, 14, 13], state.players[3].Hand.cardList);
        Assert.Equal([9], state.TrumpShown.cardList);
        Assert.Equal(11, state.deck!.cardList.Count);
        Assert.Equal((9, 12, 0), (state.TrumpShown.cardList[0], game.GetCardZoneId(9), game.GetCardZoneIndex(9)));
        Assert.Equal((23, 15), (state.zones.Count, state.zones.Distinct().Count()));
    }

    [Fact]
    public void ASubscriberCannotPlayFromWithinAnAnnouncement()
    {
        var game = Create(0);
        game.GameStateChange += (_, _) =>
            Assert.Equal("Cannot call Process() recursively",
                Assert.Throws<InvalidOperationException>(() => game.Process(new StartGame())).Message);
        game.Process(new StartGame());
        Assert.Equal(GamePhase.FirstTurnForContractProposal, game.GameState.gamePhase);
    }

    [Fact]
    public void AFailingSubscriberIsHeardAndLeavesTheMoveUnrecorded()
    {
        var game = Create(0);
        game.GameStateChange += (_, args) =>
        {
            if (args.GameStateChange is GamePhaseChange)
                throw new InvalidDataException("broken view");
        };
        Assert.Throws<InvalidDataException>(() => game.Process(new StartGame()));
        Assert.Empty(game.history);
    }

    [Fact]
    public void AFourthCardClosesTheTrickAndTheLastOneTheMatch()
    {
        var game = Deal.InTrick(GameMode.Zivazo, "Spades", "7H AH 8H", "7S");
        game.MatchState.MatchTargetScore = 1;
        var seen = new List<string>();
        game.GameStateChange += (_, args) => seen.Add(args.GameStateChange switch
        {
            CardStateChange cards => $"{cards.fromZone} to {cards.toZone}",
            EndMatch end => $"EndMatch {end.scores.Count} won by {end.teamWinnerId}",
            var change => change.GetType().Name,
        });
        game.Process(new PlayCard { PlayerId = 3, SelectedCard = Deal.Id("7S") });
        Assert.Equal(["3 to 7", "TricksStateChange", "-10 to -1", "-1 to 11", "EndGame", "EndMatch 1 won by 1"], seen);
    }

    [Theory]
    [InlineData(GameMode.Zivazo, "Spades", "QS KS 7H", "QS KS", "zivazo rezivazo")]
    [InlineData(GameMode.Zivazo, "Spades", "QS KS 7H", "7H KS", "zivazo")]
    [InlineData(GameMode.Coinche, "Spades", "QS KS 7H", "QS KS", "zivazo rezivazo")]
    [InlineData(GameMode.Coinche, "AllTrump", "QS KS 7H", "KS QS", "zivazo rezivazo")]
    [InlineData(GameMode.Coinche, "AllTrump", "QS 7H", "QS", "")]
    [InlineData(GameMode.Coinche, "NoTrump", "QS KS 7H", "QS KS", "")]
    public void KingAndQueenOfTrumpAreAnnouncedAsTheyFall(GameMode mode, string trump, string hand, string played, string expected)
    {
        var game = Deal.InTrick(mode, trump, "", hand);
        var state = game.GameState;
        state.teams[0].gotRezivazo = trump == "Spades";
        // The others hold small cards, so seat 0 wins every trick that it leads with a court card.
        foreach (var (seat, cards) in new[] { (1, "8S 8H 8D"), (2, "7S 7D 9D"), (3, "9C 8C 7C") })
            state.players[seat].Hand.AddCards(Deal.Ids(cards));
        var heard = new List<string>();
        game.GameStateChange += (_, args) =>
        {
            if (args.GameStateChange is RezivazoStateChange pair)
                heard.Add(pair.isZivazoCard ? "zivazo" : "rezivazo");
        };
        foreach (var card in Deal.Ids(played))
        {
            game.Process(new PlayCard { PlayerId = 0, SelectedCard = card });
            for (var seat = 1; seat < 4; seat++)
                game.Process(new PlayCard { PlayerId = seat, SelectedCard = state.players[seat].Hand.cardList[0] });
            state.currentPlayerId = state.startingPlayerId = 0;
        }
        Assert.Equal(expected, string.Join(' ', heard));
        Assert.Equal(trump == "AllTrump" && expected != "" ? 1 : 0, state.teams[0].countRezivazo);
    }
}
