using AIContract.Bots;
using AIDecisionTree.Core;
using AIDecisionTree.PKSimpleBot;
using GOAI.Bots;
using Harbinet.Zivazo.Bots;
using Harbinet.Zivazo.Core;
using Harbinet.Zivazo.Core.DataModel;
using EngineLog = Harbinet.Engine.Log;

namespace ZivazoV2;

/// <summary>Chooses the computer player that plays for every seat of the deal.</summary>
public partial class GameLoop
{
    /// <summary>What a hand must be worth to be taken, where the configuration says nothing.</summary>
    const int UsualTargetScore = 31;

    /// <summary>
    /// The computers of classic tables take more often than the rule bot does, or every third deal would be thrown in. Null where
    /// the configuration names the players itself, and in the lesson.
    /// </summary>
    public static IBot? CompanyFor(MatchConfig match, IGameTimeouts? timeouts) =>
        match is { gameMode: GameMode.Zivazo, matchType: not MatchType.TUTORIAL } && timeouts?.BotType is null or FakeBotType.SIMPLE_AI
            ? ComputerPlayer.For(match.gameMode)
            : null;

    void InitBot()
    {
        if (bot is not null)
            return;
        EngineLog.Info($"[GameLoop] Initializing bot: {gameTimeouts.BotType}");
        EngineLog.Info($"[GameLoop] Contract Bot: {gameTimeouts.ContractBotType}");
        bot = gameTimeouts.BotType switch
        {
            _ when IsTutorial => new TutorialBot(scoreCalculator),
            FakeBotType.DUMMY => new DummyBot(),
            FakeBotType.TREE_AI => Composite(new AITreeBot(new PKSimpleMoveAITreeBuilder(), null, null, scoreCalculator)),
            FakeBotType.GOAL_AI => Composite(new GoalBot(scoreCalculator)),
            _ => new BotSimpleAI(scoreCalculator),
        };
    }

    CompositeBot Composite(IBot moveBot) => new(moveBot, GetContractBot(), new BotSimpleAI(scoreCalculator));

    IBot GetContractBot() => (gameInitializer.gameMode, gameTimeouts.ContractBotType) switch
    {
        (GameMode.Zivazo, ContractBotType.CONTRACT_AI) =>
            new ZivazoTrumpStrengthContractBot(gameTimeouts.ZivazoBotSettings?.TargetScore ?? UsualTargetScore),
        (GameMode.Coinche, ContractBotType.CONTRACT_AI) => new CoincheCoopContractBot(),
        (GameMode.Zivazo or GameMode.Coinche, _) => new BotSimpleAI(scoreCalculator),
        var (mode, _) => throw new ArgumentOutOfRangeException(nameof(gameMode), mode, "Nobody can bid in this mode."),
    };
}
