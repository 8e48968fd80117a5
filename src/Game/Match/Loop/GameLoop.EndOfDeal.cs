using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Rules;
using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;

namespace ZivazoV2;

/// <summary>The end of a deal: its points, and the way to the next one.</summary>
public partial class GameLoop
{
    /// <summary>Without a table nobody closes a panel: the end of the pause then goes on with this.</summary>
    Action? _continueWithoutTable;

    bool IsMatchOver => MatchCourse.IsDecided(matchState);

    public virtual void Visit(EndGame change, object? state)
    {
        TellHands();
        LogChange(change);
        ShareScores(matchState.scores);
        ExceptionHandler.Guard(UpdateStats);
        setup.dealCountedSignal?.Invoke();
        var score = (GameFinalScore)change.score!;
        ExceptionHandler.Guard(() => ShowEndOfDeal(score, gameTimeouts.ContinueMatch));
        if (IsMatchOver)
            return;
        // The room times the pause before the next deal.
        room.SetTurn(matchConfig.movesCounter, gameTimeouts.ContinueMatch);
    }

    void ShareScores(List<GameFinalScore> scores)
    {
        ServiceLocator.GameContext.OurScore = scores.Sum(score => score.TotalScores[GetMyTeamIndex()]);
        ServiceLocator.GameContext.TheirScore = scores.Sum(score => score.TotalScores[GetOtherTeamIndex()]);
    }

    void ShowEndOfDeal(GameFinalScore score, int timeout)
    {
        DebugLog($"End Game scores {score}");
        Action answer = IsMatchOver ? () => DebugLog("EndGame callback is empty because match is finished") : CompletedEndGameCallback;
        int ours = GetMyTeamIndex(), theirs = GetOtherTeamIndex();
        if (marshall is null)
            _continueWithoutTable = answer;
        else
        {
            var contract = game.GameState.contract;
            marshall.CompletedEndGame(
                score.TotalScores[ours],
                score.TotalScores[theirs],
                isContractMade: contract is not null && GetPlayerTeam(contract.Subscriber) == score.WinnerTeam,
                isOurCapot: score.capotScore[ours] > 0,
                isTheirCapot: score.capotScore[theirs] > 0,
                isZivazo: true,
                PointsOf(score, ours),
                PointsOf(score, theirs),
                answer);
            if (timeout >= 1)
                marshall.SetupTimer(timeout, timeout);
        }

        SendContractOutcome(score);
    }

    EndGamePointsData PointsOf(GameFinalScore score, int team)
    {
        var capot = score.capotScore[team];
        return new(
            points: score.cardsScore[team] + capot,
            declaration: Math.Max(0, score.declarationsScore[team]) / 10 * 10,
            rezivazo: score.rezivazoScore[team],
            contract: score.contractScore[team],
            dixDeDer: capot == 0 && score.dixDeDerScore[team] >= 1 ? ScoreCalculatorBase.LastTrickPoints : 0,
            ourTeamTotalScore: matchState.GetTotalScore(team) ?? 0,
            otherTeamTotalScore: 0);
    }

    void ShowNobodyTook()
    {
        if (marshall is null)
            _continueWithoutTable = NoContractEndGameCallback;
        else
            marshall.NoContractEndGame(NoContractEndGameCallback);
    }

    void CompletedEndGameCallback()
    {
        DebugLog("[IN] Marshall called CompletedEndGameCallback - reload the scene");
        ContinueGame(completed: true);
    }

    void NoContractEndGameCallback()
    {
        DebugLog("[IN] Marshall called NoContractEndGAmeCallback - reload the scene");
        ContinueGame(completed: false);
    }

    /// <summary>Hands over to the next deal. A panel that answers twice must not skip one.</summary>
    void ContinueGame(bool completed)
    {
        if (IsDone)
            return;
        gameContinueCalled = true;
        // Without the seed, which tells the cards of the next deal.
        DebugLog("Continue Game Signal Fire True");
        if (setup.continueGameSignal is { } continueSignal)
        {
            if (completed)
                Analytics.SendEvent(GameplayContinuematch.Instance, MatchFeature);
            Unsubscribe();
            continueSignal();
            Destroy(SceneObject);
        }
        else
            DebugLog("ContinueSingal is null - can't load the game scene");

        setup.analyticsWrapper?.NavigatedTo("GameScene");
    }
}
