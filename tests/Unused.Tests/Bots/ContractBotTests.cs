using AIContract.Bots;
using Harbinet.Zivazo.Core.DataModel;

namespace Harbinet.Tests;

public class ContractBotTests
{
    [Theory]
    [InlineData("JH 9H AC AD", 40)] // 34 and a quarter of 22
    [InlineData("JH 9H AC AD KC", 40)] // 40.5 rounds to the even neighbour
    [InlineData("JH 9H JC", 34)]
    public void TotalStrengthCountsSideSuitsForAQuarter(string hand, int expected) =>
        Assert.Equal(expected, new ZivazoTotalStrengthContractBot(31).CalcTotalScore(SuitType.Hearts, Deal.Cards(hand)));

    [Theory]
    [InlineData(150, 0, 100)]
    [InlineData(150, 100, 120)]
    [InlineData(95, 90, 90)]
    [InlineData(85, 90, 81)]
    [InlineData(300, 160, 250)]
    public void AScoreBuysAtMostThreeSteps(int score, int contract, int expected) =>
        Assert.Equal(expected,
            (int)new CoincheTotalStrengthContractBot(0.75f, false, 10)
                .ConvertScoreToTargetScore(score, (TargetScoreZivazoCoinche)contract));

    [Theory]
    [InlineData("JH 9H AH 10H", 43)]
    [InlineData("JH 9H AH 10H 7H", 48)]
    [InlineData("JH 9H 7H AC 7C", 20)] // short trumps, and an ace with company
    [InlineData("9H 10H 8H 7H KC", 5)]
    public void TrumpCombinationsAddToTheCards(string hand, int expected) =>
        Assert.Equal(
            expected, new CoincheTotalStrengthContractBot(0.75f, false, 10).CalcTrumpCombinationBonus(SuitType.Hearts, Deal.Cards(hand)));

    [Theory]
    [InlineData(0, false, "100 Hearts")]
    [InlineData(120, false, "pass")]
    [InlineData(120, true, "130 Hearts")]
    public void TotalStrengthOvercallsALittleEarlyWhenItDefends(int contract, bool defensive, string expected)
    {
        // Worth 130 in hearts: 55 for the trumps, 25 beside them, 50 for the combinations. Over 120 it wants 132.
        var hand = Deal.Cards("JH 9H AH 10H 7H AC 10C KD");
        var bot = new CoincheTotalStrengthContractBot(0.75f, defensive, 10);

        Assert.Equal(expected, Deal.Name(bot.EvaluateContract(0, contract, hand, [], opponentHasContract: contract > 0)));
    }
}
