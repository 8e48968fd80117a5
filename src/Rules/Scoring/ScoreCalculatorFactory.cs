using Harbinet.Zivazo.Core.DataModel;

namespace Harbinet.Zivazo.Core.Rules;

public static class ScoreCalculatorFactory
{
    public static IScoreCalculator GetScoreCalculator(GameMode gameMode) =>
        gameMode == GameMode.Coinche ? new ScoreCalculatorCoinche() : new ScoreCalculatorZivazo();
}
