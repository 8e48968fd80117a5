using System.Collections;
using Harbinet.Engine;
using Zivazo;

namespace ZivazoV2;

// The end of a deal and of the match.
public sealed partial class Marshall
{
    public void Dixeder(PlayerID player) => queue.AddBefore(nameof(CompletedEndGame), new NamedAction(nameof(Dixeder), () =>
    {
        Play(SoundId.dixdeder);
        balloons.Say(player, "table_dix_de_der".GetLocalization(), "icons/star", hot: true, seconds: 1.6f);
        return Wait(0.9);
    }));

    public void CompletedEndGame(
        int ourScore, int theirScore, bool isContractMade, bool isOurCapot, bool isTheirCapot, bool isZivazo,
        EndGamePointsData ourPoints, EndGamePointsData theirPoints, Action answer) => queue.Add(nameof(CompletedEndGame), () =>
        ShowEndOfDeal(new EndOfDeal(ourScore, theirScore, isOurContract, isContractMade, isOurCapot, isTheirCapot, ourPoints, theirPoints), answer));

    IEnumerator ShowEndOfDeal(EndOfDeal deal, Action answer)
    {
        CloseQuestions();
        if (deal.IsOurCapot || deal.IsTheirCapot)
        {
            Play(SoundId.capot);
            yield return announcer.Announce("table_capot".GetLocalization(), deal.IsOurCapot, deal.IsOurCapot ? "icons/crown" : null);
        }

        Play(deal.OurScore >= deal.TheirScore ? SoundId.gameWon : SoundId.gameLost);
        ends.ShowDeal(deal, answer);
    }

    public void NoContractEndGame(Action answer) => queue.Add(nameof(NoContractEndGame), () => ShowNobodyTook(answer));

    IEnumerator ShowNobodyTook(Action answer)
    {
        yield return announcer.Announce("table_nobody_took".GetLocalization(), ours: false);
        answer();
    }

    public void EndMatch(EndMatchPanelArgs args) => queue.Add(nameof(EndMatch), () => ShowEndOfMatch(args));

    IEnumerator ShowEndOfMatch(EndMatchPanelArgs args)
    {
        // The last deal's points stay until the player has read them.
        yield return new WaitUntil(() => !ends.IsDealShown);
        Play(args.win ? SoundId.matchWon : SoundId.matchLost);
        ends.ShowMatch(args);
    }

    public void SetEndMatchParamsUpdate(EndMatchPanelArgsUpdate update) => ends.UpdateMatch(update);
}
