using System.Collections;
using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;
using EngineLog = Harbinet.Engine.Log;

namespace ZivazoV2;

/// <summary>
/// The turns: how long each lasts, and the moves that this client makes by itself: for computer players, for a local player
/// on auto-play or away, for the last card, and whenever the time is up.
/// </summary>
public partial class GameLoop
{
    const double SecondsBetweenTries = 3;
    const int SecondsToComeBack = 6;

    // How long the turns of an inactive player last, in seconds.
    public float inactiveMinWaitContract = 1;
    public float inactiveMaxWaitContract = 3;
    public float inactiveMinWaitPlay = 1;
    public float inactiveMaxWaitPlay = 2;

    /// <summary>Plays every seat that nobody plays; chosen by the configuration unless it is given.</summary>
    public IBot? bot;
    GamePhase previousGamePhase;

    /// <summary>Another one with each turn, the pause before the next deal included.</summary>
    Turn _turn = new();

    /// <summary>The seat on turn is the local player's; only a table view tells.</summary>
    bool _isUserTurn;

    BotTimings BotTimings => setup.botTimings ??= new();

    List<int> MyHand => game.GameState.players[room.MyIndex].Hand.cardList;

    bool IsTutorial => matchConfig.matchType == MatchType.TUTORIAL;

    /// <summary>
    /// The phase to which the turn belongs. The turn after a taken contract comes before the phase changes, but it is
    /// already the first one of the play.
    /// </summary>
    GamePhase PhaseOfTurn
    {
        get
        {
            var state = game.GameState;
            return state.gameMode == GameMode.Zivazo && IsBidding(state.gamePhase) && state.contract is { Taken: true }
                ? GamePhase.Play
                : state.gamePhase;
        }
    }

    static bool IsBidding(GamePhase phase) => phase is GamePhase.FirstTurnForContractProposal or GamePhase.SecondTurnForContractProposal;

    /// <summary>The local player leaves the turns to the computer, by choice or by being away.</summary>
    bool IsPlayedFor => _autoPlayDataModel.IsAutoPlayActive || inactivityCounter >= gameTimeouts.MissedTurnsForInactivity;

    void TurnStateChange(int nextPlayer)
    {
        var phase = PhaseOfTurn;
        room.SetTurn(matchConfig.movesCounter, LengthOfTurn(phase));
        previousGamePhase = phase;
        if (!IsBidding(phase) && phase != GamePhase.Play)
            return;

        var isLastCard = phase == GamePhase.Play && game.GameState.players[nextPlayer].Hand.cardList.Count == 1;
        if (room.IsBot(nextPlayer))
        {
            var thinkTime = isLastCard
                ? gameTimeouts.LastCardDelay
                : Chance.Between(BotTimings.GetMinTimeForPhase(phase), BotTimings.GetMaxTimeForPhase(phase));
            StartRoutine(WaitAndGenerateMove(thinkTime, nextPlayer, false));
        }
        else if (nextPlayer == room.MyIndex && _autoPlayDataModel.IsAutoPlayActive)
            ApplyAutoPlayDelay(nextPlayer, isLastCard);
        else if (nextPlayer == room.MyIndex && IsPlayedFor)
            StartRoutine(WaitAndGenerateMove(InactiveWait(phase), nextPlayer, false));
        else
            DebugLog($"User {nextPlayer} is human");
    }

    int LengthOfTurn(GamePhase phase)
    {
        if (phase != GamePhase.Play)
            return gameTimeouts.ContractTurn;
        return IsBidding(previousGamePhase) ? gameTimeouts.FirstTurn : gameTimeouts.NormalTurn;
    }

    float InactiveWait(GamePhase phase) => phase == GamePhase.Play
        ? Chance.Between(inactiveMinWaitPlay, inactiveMaxWaitPlay)
        : Chance.Between(inactiveMinWaitContract, inactiveMaxWaitContract);

    void ApplyAutoPlayDelay(int player, bool isLastCard)
    {
        var delay = isLastCard
            ? gameTimeouts.LastCardDelay
            : Chance.Between(gameTimeouts.AutoPlayTurnDurationMin, gameTimeouts.AutoPlayTurnDurationMax);
        StartRoutine(WaitAndGenerateMove(delay, player, isLastCard));
    }

    /// <summary>The local player's last card needs no thought; it is played without being offered.</summary>
    void PlayLastCard()
    {
        var delay = gameTimeouts.LastCardDelay < 0 ? Chance.Between(inactiveMinWaitPlay, inactiveMaxWaitPlay) : gameTimeouts.LastCardDelay;
        StartRoutine(WaitAndGenerateMove(delay, room.MyIndex, true));
    }

    /// <summary>
    /// Plays for the player after the delay, in game time, unless that turn is over by then or the player has come back to
    /// it. The last card plays itself in any case.
    /// </summary>
    IEnumerator WaitAndGenerateMove(float delay, int player, bool isLastMove)
    {
        var turn = _turn;
        // A live match that goes away meanwhile can't be asked any more.
        var mayBeTakenBack = !isLastMove && !room.IsBot(player);
        do
        {
            yield return new WaitForSeconds(delay);
            if (turn != _turn || turn.IsAnswered || game.GameState.currentPlayerId != player)
                yield break;
            if (mayBeTakenBack && !IsPlayedFor)
                yield break;
        }
        while (player == room.MyIndex && TryToDeclare());
        turn.IsAnswered = true;
        ExecBotMove(isLastMove);
    }

    /// <summary>Auto-play declares whatever there is. A card would be refused until that has come back.</summary>
    bool TryToDeclare()
    {
        if (!_autoPlayDataModel.IsAutoPlayActive
            || game.Validate(new MakeDeclaration { declarations = _turn.Declarations }) != ActionValidity.Ok)
            return false;
        DeclareAll();
        return true;
    }

    void DeclareAll()
    {
        _turn.IsDeclared = true;
        SendAction(new MakeDeclaration { declarations = _turn.Declarations });
    }

    /// <summary>
    /// Comes each second. A person who goes in the middle of their turn gets a moment to come back, each time, but isn't waited for
    /// until the time is up.
    /// </summary>
    void PlayForWhoeverHasGone()
    {
        if (room is not OnlineRoom || !IsPlaying || !room.IsBot(game.GameState.currentPlayerId))
            _turn.SecondsDeserted = 0;
        else if (++_turn.SecondsDeserted % SecondsToComeBack == 0)
            ExecBotMove(isExcused: false);
    }

    void Room_TimeOut(object? sender, EventArgs args)
    {
        if (IsDone)
            return;
        if (_continueWithoutTable is { } goOn)
            goOn();
        else
        {
            (_turn.WasPlayedFor, _turn.PlayAt) = (false, 0);
            PlayIfTimeIsUp();
        }
    }

    /// <summary>
    /// Waits for the move that is being applied: with no time at all, a turn is over before it has quite begun. The time is
    /// up only once, and a live match may refuse the move, so that is made again until the turn is over.
    /// </summary>
    void PlayIfTimeIsUp()
    {
        if (isProcessing || Time.RealtimeSinceStartup < _turn.PlayAt || game.GameState.finished)
            return;
        var wasPlayedFor = _turn.WasPlayedFor;
        (_turn.WasPlayedFor, _turn.PlayAt) =
            (true, room is OnlineRoom ? Time.RealtimeSinceStartup + SecondsBetweenTries : double.PositiveInfinity);
        ExecBotMove(isExcused: wasPlayedFor);
    }

    /// <summary>Makes the current player's move.</summary>
    /// <param name="isExcused">It doesn't count as a missed turn: it is the last card, or has been counted.</param>
    void ExecBotMove(bool isExcused)
    {
        var state = game.GameState;
        if (IsDone || !IsPlaying)
            return;
        var isMine = state.currentPlayerId == room.MyIndex;
        if (isMine && !isExcused && !_autoPlayDataModel.IsAutoPlayActive && !IsTutorial)
            CountMissedTurn();
        // In the tutorial the player has all the time there is; only the last card plays itself.
        if (isMine && IsTutorial && (state.gamePhase != GamePhase.Play || MyHand.Count >= 2))
            return;
        SendAction(CalculateMove(state));
    }

    /// <summary>The bot's move, or the plainest one that the rules allow: a turn without any would never end.</summary>
    GameAction CalculateMove(GameState state)
    {
        var player = state.currentPlayerId;
        var validator = game.actionValidator;
        try
        {
            var move = state.gamePhase == GamePhase.Play
                ? bot!.CalculateMove(player, state, validator)
                : bot!.CalculateContractProposal(player, state, validator, ShownCard);
            if (move is not null && game.Validate(move) == ActionValidity.Ok)
                return move;
            EngineLog.Warning($"[GameLoop] {bot!.GetType().Name} has no valid move for player {player}: {move?.ToString() ?? "none"}");
        }
        catch (Exception error)
        {
            ExceptionHandler.HandleException(error);
        }

        if (state.gamePhase == GamePhase.Play)
            return new PlayCard { PlayerId = player, SelectedCard = GetPlayableCards(player).FirstOrDefault(-1) };
        return state.gameMode == GameMode.Coinche
            ? new JePasseContractCoinche { PlayerId = player }
            : new ContractProposalZivazo { Subscriber = player, isPassed = true, CardId = ShownCard, Trump = SuitOfShownCard };
    }

    /// <summary>What has become of a turn so far.</summary>
    sealed class Turn
    {
        /// <summary>A waiting move was made for it: several may wait for one turn. The time-out doesn't count.</summary>
        public bool IsAnswered;

        /// <summary>What may be declared before its card, unless the player has said no.</summary>
        public List<Declaration>? Declarations;

        /// <summary>Auto-play has declared them: it is too late for a no.</summary>
        public bool IsDeclared;

        /// <summary>How often in a row it was seen without a person in its seat.</summary>
        public int SecondsDeserted;

        /// <summary>When to play for it (again), once its time has run out.</summary>
        public double PlayAt = double.PositiveInfinity;

        /// <summary>It has been played for since its time ran out.</summary>
        public bool WasPlayedFor;
    }
}
