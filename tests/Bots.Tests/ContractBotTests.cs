using AIContract.Bots;
using Harbinet.Zivazo.Core;
using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Tests;

public class ContractBotTests
{
    [Theory]
    [InlineData("9H AH 7C 8C 7D", "10H KH", "JH", 59)]
    [InlineData("7H 7C 8C 7D 8D", "JH 9H", "8H", 17)] // the stronger partner counts for half
    [InlineData("JH 7C 8C 7D 8D", "9H JS 10H 10C", "7H", 32)]
    [InlineData("AH 7C 8C 7D 8D", "10H 7H", "QH", 24)]
    public void TrumpStrengthTakesFrom31On(string hand, string partner, string turnedUp, int strength)
    {
        var deal = new Deal(phase: GamePhase.FirstTurnForContractProposal).Hand(0, hand).Hand(2, partner);

        var atTarget = deal.BidOf<ContractProposalZivazo>(new ZivazoTrumpStrengthContractBot(strength), turnedUp: turnedUp);
        var below = deal.BidOf<ContractProposalZivazo>(new ZivazoTrumpStrengthContractBot(strength + 1), turnedUp: turnedUp);

        Assert.Equal((false, true), (atTarget.isPassed, below.isPassed));
    }

    [Theory]
    [InlineData("JH QH AC 8C 7D", "7H", "Hearts")] // 23 in trumps, 9 for three of them, 6 for the ace
    [InlineData("JH 8H 7C 8C 7D", "7H", "pass")] // 29
    [InlineData("9H KH 7C 8C 7D", "AH", "Hearts")]
    [InlineData("JH AH 7C 8C AD", "7S", "pass")] // another suit is for the second turn
    [InlineData("AH 10H KH 8C 7D", "QH", "pass")] // neither jack nor nine
    [InlineData("AH AC KH 8C AD", "7H", "Hearts")] // three trumps and two aces, as the rule bot takes them
    public void TheTablesBidderTakesThreeGoodTrumpsWhateverItsPartnerHas(string hand, string turnedUp, string expected)
    {
        foreach (var partner in (string[])["", "9S JS AS", "9C JC AC 10C"])
        {
            var deal = new Deal(phase: GamePhase.FirstTurnForContractProposal).Hand(0, hand).Hand(2, partner);
            Assert.Equal(expected, deal.BidOf(new OwnHandContractBot(), turnedUp: turnedUp));
        }
    }

    [Theory]
    [InlineData("JH 9H AH 10H 7H AS 7C 8C", "110 Hearts")]
    [InlineData("AH AD AC 10C 7S 8S 9D 8H", "90 NoTrump")]
    [InlineData("KH QH 9H 8H 7H 7S 8S 7D", "100 Hearts")]
    [InlineData("7H 8H 7D 8D 7C 8C 7S 8S", "pass")]
    public void TheCooperativeBidderOpensWithItsOwnRating(string hand, string expected)
    {
        var deal = new Deal(GameMode.Coinche, GamePhase.FirstTurnForContractProposal).Hand(0, hand);
        var bot = new CoincheCoopContractBot();

        Assert.Equal(expected, Deal.Name(bot.OpeningBid(bot.AnalyzeState(deal.State, bot.AnalyzeContract(null, 0), 0))));
    }

    [Theory]
    [InlineData(3, 81, false, "100 Clubs")]
    [InlineData(3, 90, false, "pass")]
    [InlineData(2, 81, false, "pass")]
    [InlineData(3, 81, true, "pass")] // the rules refuse a bid after a coinche
    [InlineData(3, 500, false, "pass")]
    public void TheCooperativeBidderOvercallsOpponentsOnly(int taker, int value, bool coinched, string expected)
    {
        // The rule bot has nothing to bid here: jack and ten with two low trumps, and no help outside.
        var deal = new Deal(GameMode.Coinche, GamePhase.FirstTurnForContractProposal)
            .Hand(0, "JC 10C 8C 7C KD 9H 7H 7S").Contract(SuitType.Diamonds, taker, value, coinched: coinched);

        Assert.Equal(expected, deal.BidOf(new CoincheCoopContractBot()));
    }

    [Fact]
    public void TheCooperativeBidderWouldSupportAPartnerBelow90()
    {
        var bot = new CoincheCoopContractBot();
        var deal = new Deal(GameMode.Coinche, GamePhase.FirstTurnForContractProposal).Hand(0, "JH 9H 7H AS 7C 8C 7D 8D");
        var state = bot.AnalyzeState(deal.State, bot.AnalyzeContract(null, 0), 0);

        Assert.Equal("90 Hearts", Deal.Name(bot.RespondToPartnerSuitBid(state, SuitType.Hearts, TargetScoreZivazoCoinche.A80)));
        Assert.Equal("pass", Deal.Name(bot.RespondToPartnerNoTrumpBid(state, TargetScoreZivazoCoinche.A90)));
    }

    [Theory]
    [InlineData(GameMode.Coinche, 0, "250 Hearts")]
    [InlineData(GameMode.Coinche, 1, "pass")]
    [InlineData(GameMode.Zivazo, 2, "Clubs")]
    [InlineData(GameMode.Zivazo, 1, "pass")]
    public void TheTutorialBotBidsByItsScript(GameMode mode, int seat, string expected)
    {
        var deal = new Deal(mode, GamePhase.FirstTurnForContractProposal).Table(seat, "");

        Assert.Equal(expected, deal.BidOf(new TutorialBot(ScoreCalculatorFactory.GetScoreCalculator(mode)), seat, "10C"));
    }

    public static TheoryData<string, Deal> TutorialSituations => new()
    {
        { "JS", new Deal().Contract(SuitType.Spades).Hand(0, "JS 7S AH 8H 9D KD 8C QC").Table(0, "") },
        { "AH", new Deal().Contract(SuitType.Spades).Hand(0, "9S 7S AH 8H 9D KD 8C QC").Table(0, "") },
        { "7H", new Deal().Contract(SuitType.Spades).Hand(0, "AH 7H 8C").Played(1, "8H 9H JH QH").Played(1, "KH 7D 8D 9D").Table(2, "10H 9C") },
        { "7S", new Deal().Contract(SuitType.Spades).Hand(0, "JS 7S 8C").Table(3, "AH") },
    };

    [Theory]
    [MemberData(nameof(TutorialSituations), DisableDiscoveryEnumeration = true)]
    public void TheTutorialBotPlaysAShorterCascade(string expected, Deal deal) =>
        Assert.Equal(expected, deal.CardOf(new TutorialBot(new ScoreCalculatorZivazo())));
}
