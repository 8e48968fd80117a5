using ZivazoV2;

namespace Zivazo;

/// <summary>The times and limits of a match in one game mode, and its computer players. Times are in seconds.</summary>
public interface IGameTimeouts
{
    int NormalTurn { get; }

    /// <summary>For the first card of a deal.</summary>
    int FirstTurn { get; }

    /// <summary>The pause between two deals.</summary>
    int ContinueMatch { get; }

    int Rematch { get; }
    int ContractTurn { get; }

    /// <summary>After so many missed turns the player's turns are played without waiting.</summary>
    int MissedTurnsForInactivity { get; }

    /// <summary>Whether the end of a match offers a rematch.</summary>
    bool ContinueEnabled { get; }

    float CenterOnTablePlayableTimesByCoins { get; }
    float CenterOnTablePlayableTimesByTokens { get; }

    /// <summary>After so many missed turns the player leaves the match.</summary>
    int MissedTurnsForKick { get; }

    /// <summary>0 switches auto-play off.</summary>
    int AutoPlayTimesPerMatch { get; }

    float AutoPlayTurnDurationMin { get; }
    float AutoPlayTurnDurationMax { get; }
    float LastCardDelay { get; }

    /// <summary>Whether a rematch begins by itself when the count-down ends.</summary>
    bool AutoRematchEnabled { get; }

    ChatState<string>[] ChatStateOnGamePhases { get; }
    ChatState<int>[] ChatStateOnTricks { get; }
    int ChatDelaySeconds { get; }
    int FTUEMatchAmount { get; }
    int FTUEDisplayDuration { get; }
    bool SendInactivityAnalytic { get; }
    float GraceSecondsForKickLeave { get; }

    /// <summary>Missed turns within this time of each other count once.</summary>
    float InactivityIncrementThrottleSeconds { get; }

    bool AutoPlayKeepActiveAfterGameEnds { get; }
    MatchParam[] MatchParams { get; }
    FakeBotType BotType { get; }
    ContractBotType ContractBotType { get; }
    IZivazoBotSettings? ZivazoBotSettings { get; }
    ICoincheBotSettings? CoincheBotSettings { get; }
}

public enum MatchParamType
{
    String = 0,
    Number = 1,
}

/// <summary>One more property by which players are matched.</summary>
public sealed class MatchParam
{
    public string name = "";
    public string type = "";
    public string value = "";

    public string Name => name;
    public string Value => value;
    public MatchParamType? Type => Enum.TryParse<MatchParamType>(type, ignoreCase: true, out var parsed) ? parsed : null;
}
