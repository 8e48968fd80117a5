using Harbinet.Zivazo.Core.DataModel;
using ZivazoV2;

namespace Zivazo;

/// <summary>The configured times of one game mode, named after it. The field names are the keys of the configuration.</summary>
[ConfigType("gameTimeouts")]
public sealed class SerializationGameTimeoutsConfigV2 : ConfigObject, IGameTimeouts
{
    public int normalTurn = 15;
    public int rematch = 20;
    public int missedTurnsForInactivity = 3;
    public int firstTurn = 15;
    public int continueMatch = 6;
    public int contractTurn = 20;
    public bool continueEnabled;
    public bool autoRematchEnabled;
    public float centerOnTablePlayableTimesByCoins = 1;
    public float centerOnTablePlayableTimesByTokens = 1;
    public int missedTurnsForKick = 9999;
    public int autoPlayTimesPerMatch;
    public bool autoPlayKeepActiveAfterGameEnds;
    public float autoPlayTurnDurationMin = 1;
    public float autoPlayTurnDurationMax = 2;
    public float lastCardDelay;
    public ChatState<string>[] chatStateOnGamePhases = [];
    public ChatState<int>[] chatStateOnTricks = [];
    public int chatDelaySeconds;
    public int ftueMatchAmount;
    public int ftueDisplayDuration;
    public bool sendInactivityAnalytic;
    public float graceSecondsForKickLeave = 2;
    public float inactivityIncrementThrottleSeconds = 2;
    public MatchParam[] matchParams = [];
    public string? botType;
    public string? contractBotType;
    public BotSettings? botSettings;

    /// <summary>The mode that the configuration's name names; none for a general one.</summary>
    public GameMode? GameMode => Enum.TryParse<GameMode>(ConfigName, ignoreCase: true, out var mode) ? mode : null;

    public int NormalTurn => normalTurn;
    public int FirstTurn => firstTurn;
    public int ContinueMatch => continueMatch;
    public int Rematch => rematch;
    public int ContractTurn => contractTurn;
    public int MissedTurnsForInactivity => missedTurnsForInactivity;
    public bool ContinueEnabled => continueEnabled;
    public float CenterOnTablePlayableTimesByCoins => Math.Max(1, centerOnTablePlayableTimesByCoins);
    public float CenterOnTablePlayableTimesByTokens => Math.Max(1, centerOnTablePlayableTimesByTokens);
    public int MissedTurnsForKick => missedTurnsForKick;
    public int AutoPlayTimesPerMatch => autoPlayTimesPerMatch;
    public float AutoPlayTurnDurationMin => autoPlayTurnDurationMin;
    public float AutoPlayTurnDurationMax => autoPlayTurnDurationMax;
    public float LastCardDelay => lastCardDelay;
    public bool AutoRematchEnabled => autoRematchEnabled;
    public ChatState<string>[] ChatStateOnGamePhases => chatStateOnGamePhases;
    public ChatState<int>[] ChatStateOnTricks => chatStateOnTricks;
    public int ChatDelaySeconds => chatDelaySeconds;
    public int FTUEMatchAmount => ftueMatchAmount;
    public int FTUEDisplayDuration => ftueDisplayDuration;
    public bool SendInactivityAnalytic => sendInactivityAnalytic;
    public float GraceSecondsForKickLeave => graceSecondsForKickLeave;
    public float InactivityIncrementThrottleSeconds => inactivityIncrementThrottleSeconds;
    public bool AutoPlayKeepActiveAfterGameEnds => autoPlayKeepActiveAfterGameEnds;
    public MatchParam[] MatchParams => matchParams;
    public FakeBotType BotType => Parse(botType, FakeBotType.SIMPLE_AI);
    public ContractBotType ContractBotType => Parse(contractBotType, ContractBotType.SIMPLE_AI);
    public IZivazoBotSettings? ZivazoBotSettings => botSettings;
    public ICoincheBotSettings? CoincheBotSettings => botSettings;

    static T Parse<T>(string? text, T otherwise) where T : struct, Enum =>
        Enum.TryParse<T>(text, ignoreCase: true, out var value) && Enum.IsDefined(value) ? value : otherwise;
}

public static class SerializationGameTimeoutsConfigV2ArrayExtension
{
    /// <summary>The configuration of the mode, else a general one, else the first.</summary>
    public static IGameTimeouts? ConfigForMode(this IReadOnlyList<SerializationGameTimeoutsConfigV2> configs, GameMode mode) =>
        configs.FirstOrDefault(config => config.GameMode == mode)
        ?? configs.FirstOrDefault(config => config.GameMode is null)
        ?? configs.FirstOrDefault();
}
