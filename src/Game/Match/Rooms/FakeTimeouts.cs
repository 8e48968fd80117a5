namespace ZivazoV2.FakeImpl;

/// <summary>The times of a match that runs without a configuration.</summary>
public sealed class FakeTimeouts : IGameTimeouts
{
    readonly int normalTurn = 10;
    readonly int continueMatch = 5;
    readonly int rematch = 20;
    readonly int firstTurn = 15;
    readonly int missedTurnsForInactivity = 3;
    readonly bool continueEnabled = false;

    public int NormalTurn => normalTurn;
    public int FirstTurn => firstTurn;
    public int ContinueMatch => continueMatch;
    public int Rematch => rematch;
    public int ContractTurn => firstTurn;
    public int MissedTurnsForInactivity => missedTurnsForInactivity;
    public bool ContinueEnabled => continueEnabled;
    public float CenterOnTablePlayableTimesByCoins => 1;
    public float CenterOnTablePlayableTimesByTokens => 1;
    public int MissedTurnsForKick => 9999;
    public int AutoPlayTimesPerMatch => 0;
    public float AutoPlayTurnDurationMin => 1;
    public float AutoPlayTurnDurationMax => 2;
    public float LastCardDelay => 0;
    public bool AutoRematchEnabled => true;
    public ChatState<string>[] ChatStateOnGamePhases => [];
    public ChatState<int>[] ChatStateOnTricks => [];
    public int ChatDelaySeconds => 0;
    public int FTUEMatchAmount => 2;
    public int FTUEDisplayDuration => 3;
    public bool SendInactivityAnalytic => false;
    public float GraceSecondsForKickLeave => 2;
    public float InactivityIncrementThrottleSeconds => 2;
    public bool AutoPlayKeepActiveAfterGameEnds => false;
    public MatchParam[] MatchParams => [];
    public FakeBotType BotType => FakeBotType.SIMPLE_AI;
    public ContractBotType ContractBotType => ContractBotType.SIMPLE_AI;
    public IZivazoBotSettings? ZivazoBotSettings => new BotSettings();
    public ICoincheBotSettings? CoincheBotSettings => new BotSettings();
}
