using System.Collections;

namespace ZivazoV2;

// Phases, turns, clocks and scores.
public sealed partial class Marshall
{
    const double ShortestTurn = 1;

    double askedAt;

    /// <summary>The last seconds of the local player's turn can be heard and seen.</summary>
    const int LastSeconds = 5;

    public void ShufflePhaseStarted() => queue.Add(nameof(ShufflePhaseStarted), () =>
    {
        balloons.HushAll();
        CloseQuestions();
        trick.Discards.Clear();
        table.Cards.ResetCards(setActive: true);
    });

    public void FirstContractPhaseStarted()
    {
        queue.Add(nameof(FirstContractPhaseStarted), () =>
        {
            isDealtAnew = false;
            table.Purse.Watch(null);
            return Wait(0.15);
        });
        Guide(GuideMoment.Dealt);
    }

    public void SecondContractPhaseStarted() => queue.Add(nameof(SecondContractPhaseStarted), balloons.HushAll);

    public void PlayPhaseStarted() => queue.Add(nameof(PlayPhaseStarted), () =>
    {
        // The pass that ends an auction is not told.
        CloseBidding();
        return HushAfterBidding();
    });

    IEnumerator HushAfterBidding()
    {
        yield return new WaitForSeconds(0.5);
        balloons.HushAll();
    }

    public void FinishedPhaseStarted() => queue.Add(nameof(FinishedPhaseStarted), CloseQuestions);

    public void SetActivePlayer(PlayerID player) => queue.Add(nameof(SetActivePlayer), () =>
    {
        foreach (var seat in Seats)
            table.Seat(seat).ShowTurn(seat == player, table.HasClock);
        if (player != PlayerID.Bottom)
            table.ShowYourTurn(false);
    });

    public void StartingTotalScore(MatchType matchType, int targetScore, int ourScore, int theirScore) =>
        queue.Add(nameof(StartingTotalScore), () => table.Score.Start(targetScore, ourScore, theirScore));

    public void UpdateScore(int ourScore, int theirScore) => queue.Add(nameof(UpdateScore), () => table.Score.Update(ourScore, theirScore));

    public void SetupTimer(int maximum, int current) => dealEnd.SetUpTimer(maximum, current);

    public void SetCurrentTimerValue(int seconds)
    {
        dealEnd.SetTime(seconds);
        matchEnd.SetCountdown(seconds);
    }

    public void SetupPlayerTimer(PlayerID player, int maximum, int current) => table.Seat(player).SetUpTimer(maximum, current);

    public void SetPlayerCurrentTimerValue(PlayerID player, int seconds)
    {
        table.Seat(player).SetTime(seconds);
        if (player != PlayerID.Bottom || seconds is <= 0 or > LastSeconds || !IsAsking || !table.HasClock)
            return;
        Play(SoundId.RouletteTick);
        table.Notice.Warn("table_seconds_left".GetLocalization(seconds), () => IsAsking);
    }

    /// <summary>
    /// A move of the local seat has come. If its question is still open, it was not the player who made it; unless the question has
    /// only just been put, as when earlier moves are shown again after a return to the match.
    /// </summary>
    void TellIfMissed(bool isUnanswered, string key)
    {
        if (isUnanswered && Time.Now - askedAt > ShortestTurn && !IsPlayedFor && !inactive.IsOpen)
            table.Notice.Say("icons/hourglass", key.GetLocalization(), 4);
    }

    /// <summary>Whether the game waits for the local player.</summary>
    bool IsAsking => table.Hand.IsAsking || bidding.IsOpen || declarations.IsOpen;

    /// <summary>Takes back every question: whoever asked no longer waits for an answer.</summary>
    void CloseQuestions()
    {
        bidding.Close();
        declarations.Close();
        table.Hand.StopAsking();
        table.ShowYourTurn(false);
    }
}
