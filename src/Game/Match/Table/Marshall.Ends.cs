using System.Collections;
using Harbinet.Analytics.Events;
using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;

namespace ZivazoV2;

// The end of a deal and of the match.
public sealed partial class Marshall
{
    public void Dixeder(PlayerID player) =>
        queue.AddBefore(nameof(CompletedEndGame), new NamedAction(nameof(Dixeder), () => ShowDixeder(player)));

    IEnumerator ShowDixeder(PlayerID player)
    {
        table.Score.Add(isOurs: true, ScoreCalculatorBase.LastTrickPoints);
        // All tricks bring their own bonus in place of these points.
        if (CourseOfDeal()?.AsPlayed.capotScore.Max() > 0)
            yield break;
        Play(SoundId.dixdeder);
        balloons.Say(player, "table_dix_de_der".GetLocalization(), "icons/star", hot: true, seconds: 1.6f);
        yield return new WaitForSeconds(0.9);
    }

    public void CompletedEndGame(
        int ourScore, int theirScore, bool isContractMade, bool isOurCapot, bool isTheirCapot, bool isZivazo,
        EndGamePointsData ourPoints, EndGamePointsData theirPoints, Action answer)
    {
        var isOurContract = game?.GameState.contract is not { } contract || IsOurs(SeatOf(contract.Subscriber));
        var deal = new EndOfDeal(ourScore, theirScore, isOurContract, isContractMade, isOurCapot, isTheirCapot, ourPoints, theirPoints)
        {
            Played = CourseOfDeal(),
        };
        queue.Add(nameof(CompletedEndGame), () => ShowEndOfDeal(deal, answer), timeOut: double.PositiveInfinity);
    }

    /// <summary>One guest's name looks like the next, so the player's own contract says so.</summary>
    string TakerName(PlayerID taker) => taker == PlayerID.Bottom ? "player_you".GetLocalization() : table.Seat(taker).PlayerName;

    EndOfDeal.Course? CourseOfDeal()
    {
        if (game?.GameState is not { contract: { } contract } state)
            return null;
        var (calculator, taker) = (ScoreCalculatorFactory.GetScoreCalculator(state.gameMode), SeatOf(contract.Subscriber));
        return new(
            ShownContract.Of(contract, state.gameMode, TakerName(taker), IsOurs(taker)),
            state.gameMode == GameMode.Coinche ? (TargetScoreZivazoCoinche)contract.TargetScore : null,
            calculator.JudgeContract(state),
            calculator.CalculatePreFinalScore(state),
            GameLoop.GetPlayerTeam(myIndex));
    }

    IEnumerator ShowEndOfDeal(EndOfDeal deal, Action answer)
    {
        CloseQuestions();
        // All tricks bring a bonus in place of the last one's points, and bring the takers what the others have declared, too.
        if (deal.Played is { AsPlayed: var made } played && made.capotScore.Max() is > 0 and var bonus)
            table.Score.Add(
                made.capotScore[played.OurTeam] > 0, bonus - ScoreCalculatorBase.LastTrickPoints + made.declarationsScore.Min());
        if (deal.IsOurCapot || deal.IsTheirCapot)
        {
            PlayMelody(SoundId.capot);
            yield return announcer.Announce(deal.AllTricksKey.GetLocalization(), deal.IsOurCapot, deal.IsOurCapot ? "icons/crown" : null);
        }

        yield return Explain(GuideMoment.DealOver);
        PlayMelody(deal.IsGoodForUs ? SoundId.gameWon : SoundId.gameLost);
        dealEnd.Show(deal, answer);
    }

    public void NoContractEndGame(Action answer) => queue.Add(nameof(NoContractEndGame), () => ShowNobodyTook(answer));

    IEnumerator ShowNobodyTook(Action answer)
    {
        CloseBidding();
        yield return announcer.Announce("table_nobody_took".GetLocalization(), ours: false);
        isDealtAnew = true;
        answer();
    }

    public void EndMatch(EndMatchPanelArgs args)
    {
        isMatchOver = true;
        autoPlay.Close();
        queue.Add(nameof(EndMatch), () => ShowEndOfMatch(args), timeOut: double.PositiveInfinity);
    }

    IEnumerator ShowEndOfMatch(EndMatchPanelArgs args)
    {
        // The last deal's points stay until the player has read them.
        yield return new WaitUntil(() => !dealEnd.IsOpen);
        foreach (var popup in table.Popups.GetComponentsInChildren<Popup>())
            popup.Close();
        chat.Close();
        PlayMelody(args.win ? SoundId.matchWon : SoundId.matchLost);
        matchEnd.Show(args);
        ServiceLocator.Analytics.SendEvent(NavigationOpenelement.GetWith("EndMatchPanel"));
    }

    public void SetEndMatchParamsUpdate(EndMatchPanelArgsUpdate update) => matchEnd.UpdateMatch(update);
}
