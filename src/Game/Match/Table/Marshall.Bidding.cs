using System.Collections;
using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;

namespace ZivazoV2;

// The auction, and the declarations that follow it. An open panel never holds the queue: the turn's time-out must get
// past it.
public sealed partial class Marshall
{
    /// <summary>Long enough to see who passes before the next one speaks.</summary>
    const float PassTime = 0.45f;

    public void FirstContractProposalZivazo(PlayerID player, int shownCard, Action<bool> answer)
    {
        if (player == PlayerID.Bottom)
            AskForBid(() => bidding.AskFirst(shownCard, answer));
    }

    public void SecondContractProposalZivazo(PlayerID player, int shownCard, Action<bool, SuitType> answer)
    {
        if (player == PlayerID.Bottom)
            AskForBid(() => bidding.AskSecond(shownCard, answer));
    }

    public void FirstContractProposalCoinche(
        PlayerID player, Contract? contract, bool isMyContract, Action<bool, CoincheContractData> answer)
    {
        if (player == PlayerID.Bottom)
            AskForBid(() => bidding.AskCoinche(contract, isMyContract, answer));
    }

    void AskForBid(Action open)
    {
        queue.Add(nameof(AskForBid), () =>
        {
            CallPlayer();
            // While the panel lifts the seat, what the player said last would lie over a neighbour.
            balloons.Hush(PlayerID.Bottom);
            open();
        });
        Guide(GuideMoment.Bid);
    }

    public void ZivazoContractTaken(PlayerID player, SuitType trump) => queue.Add(nameof(ZivazoContractTaken), () =>
        ShowTaken(player, ContractPictures.Of(trump), "table_take".GetLocalization(), ShownContract.NameOf(trump)));

    public void CoincheContractTaken(
        PlayerID player, SuitType trump, int targetScore, bool isCoincheDeclared, bool isCapot, bool isGeneral,
        bool isAllTrump, bool isNoTrump, bool isDouble, bool isReDouble) => queue.Add(nameof(CoincheContractTaken), () =>
    {
        if (isReDouble || isDouble)
            return ShowCoinched(isReDouble);
        var value = BiddingPanel.NameOf((TargetScoreZivazoCoinche)targetScore);
        return ShowTaken(player, ContractPictures.Of(trump, isAllTrump, isNoTrump), value, value);
    });

    /// <summary>A bid of 80 is kept as 81, because the takers must pass half of the points.</summary>
    public static int ShownValue(int targetScore) => targetScore == (int)TargetScoreZivazoCoinche.A80 ? 80 : targetScore;

    public void ZivazoContractNotTaken(PlayerID player) => queue.Add(nameof(ZivazoContractNotTaken), () => ShowPass(player));

    public void CoincheContractNotTaken(PlayerID player) => queue.Add(nameof(CoincheContractNotTaken), () => ShowPass(player));

    IEnumerator ShowPass(PlayerID player)
    {
        if (player == PlayerID.Bottom)
            CloseBidding();
        balloons.Say(player, "table_pass".GetLocalization());
        Play(SoundId.messageReceived);
        yield return new WaitForSeconds(PassTime);
    }

    IEnumerator ShowTaken(PlayerID player, string picture, string said, string value)
    {
        CloseBidding();
        foreach (var seat in Seats)
            table.Seat(seat).ShowTaker(seat == player ? picture : null);
        balloons.Say(player, said, picture, hot: true);
        table.ShowContract(new(TakerName(player), IsOurs(player), picture, value));
        Play(SoundId.declarationMessage);
        yield return new WaitForSeconds(0.7);
    }

    IEnumerator ShowCoinched(bool isSurcoinche)
    {
        CloseBidding();
        Play(SoundId.winningDeclaration);
        var contract = table.Contract;
        if (contract is not null)
            table.ShowContract(contract with { Factor = isSurcoinche ? 4 : 2 });
        // The call comes from the other side of the contract for a coinche, from the takers for a surcoinche.
        return announcer.Announce((isSurcoinche ? "table_surcoinche" : "table_coinche").GetLocalization(),
            contract?.IsOurs == isSurcoinche, "icons/swords");
    }

    void CloseBidding()
    {
        TellIfMissed(bidding.IsOpen, "table_bid_for_you");
        bidding.Close();
    }

    public void PlayerDeclarationsInHand(List<List<int>> declarations)
    {
        // Nothing to show yet: the proposal that follows shows them.
    }

    public void ShowDeclarationProposal(
        PlayerID player, List<CoincheDeclarationsData> proposed, Action<List<CoincheDeclarationsData>> answer)
    {
        queue.Add(nameof(ShowDeclarationProposal), () =>
        {
            if (proposed.Count == 0)
                declarations.AnswerLater(answer);
            else
            {
                CallPlayer();
                declarations.Ask(proposed, answer);
            }
        });
        Guide(GuideMoment.Declaration);
    }

    public void ShowDeclaration(PlayerID player, CoincheDeclarationsData declaration) => queue.Add(nameof(ShowDeclaration), () =>
    {
        if (player == PlayerID.Bottom)
            declarations.Close();
        Play(SoundId.showDeclaration);
        table.Shade.Animate();
        return declarations.Show(player, declaration);
    });

    public void ShowZivazo(PlayerID player) => queue.Add(nameof(ShowZivazo), () => ShowPair(player, "table_zivazo", SoundId.zivazo));

    public void ShowRezivazo(PlayerID player, bool isMyTeam) => queue.Add(nameof(ShowRezivazo), () =>
    {
        table.Score.Add(isMyTeam, ScoreCalculatorBase.REZIVAZO_VALUE);
        return ShowPair(player, "table_rezivazo", SoundId.rezivazo);
    });

    IEnumerator ShowPair(PlayerID player, string key, SoundId sound)
    {
        Play(sound);
        balloons.Say(player, key.GetLocalization(), "icons/crown", hot: true, seconds: 1.8f);
        yield return new WaitForSeconds(0.6);
    }
}
