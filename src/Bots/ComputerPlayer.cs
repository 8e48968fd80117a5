using AIContract.Bots;
using AIDecisionTree.Core;

namespace Harbinet.Zivazo.Bots;

/// <summary>Who plays the empty seats: the same at a table on this device, in a live match and among robots.</summary>
public static class ComputerPlayer
{
    public static IBot For(GameMode mode)
    {
        var ruleBot = new BotSimpleAI(ScoreCalculatorFactory.GetScoreCalculator(mode));
        return mode == GameMode.Zivazo ? new CompositeBot(ruleBot, new OwnHandContractBot(), ruleBot) : ruleBot;
    }
}
