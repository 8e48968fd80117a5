using System.Collections;
using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;

namespace ZivazoV2;

// Dealing, playing and collecting.
public sealed partial class Marshall
{
    const float CollectPause = 0.6f;

    /// <summary>Whoever tries one card after the other is told no once.</summary>
    const double RefusalGap = 0.25;

    /// <summary>Computer players go on thinking while the table deals; what they then have ready is still played card by card.</summary>
    const float CardGap = 0.55f;

    readonly Trick trick = new();
    double lastCardAt;

    /// <summary>Nobody took, and the cards are dealt anew: that has just been seen, so it goes twice as fast.</summary>
    bool isDealtAnew;

    public void DealCardsFromDeck(PlayerID player, int[] cards) => queue.Add(nameof(DealCardsFromDeck), () =>
    {
        var pace = isDealtAnew ? 0.5f : 1;
        table.Cards.Deal(player, cards, static () => Play(SoundId.giveCard), CardsOwner.DealGap * pace);
        if (player == PlayerID.Bottom)
            table.Hand.Show();
        // The next player's packet leaves while this one is still in the air.
        return Wait((cards.Length * CardsOwner.DealGap + 0.05) * pace);
    });

    public void ShowCardSelection(int card) => queue.Add(nameof(ShowCardSelection), () => Wait(table.Cards.TurnUp(card)));

    public void PlayCard(PlayerID player, int card, bool fromServer) => queue.Add(nameof(PlayCard), () => ShowPlayedCard(player, card));

    IEnumerator ShowPlayedCard(PlayerID player, int card)
    {
        if (player == PlayerID.Bottom)
        {
            TellIfMissed(IsAsking, "table_played_for_you");
            // Once a card is played, it is too late for declarations.
            declarations.Close();
            table.Hand.StopAsking();
            table.ShowYourTurn(false);
        }
        else
        {
            yield return new WaitForSeconds(Math.Max(0, lastCardAt + CardGap - Time.Now));
        }

        lastCardAt = Time.Now;
        Play(SoundId.playCard);
        yield return new WaitForSeconds(table.Cards.Play(player, card));
        trick.Discards.Add(new Discard(LogicalPlayer(player), GameUtils.GetCardById(card)));
        MarkWinningCard();
        CardPlayed?.Invoke(player, card);
    }

    void MarkWinningCard()
    {
        if (game?.GameState.contract is not { } contract)
            return;
        var calculator = ScoreCalculatorFactory.GetScoreCalculator(game.GameState.gameMode);
        table.Cards.MarkWinning(SeatOf(calculator.CalculateWinnerID(trick, contract)));
    }

    public void CollectFromTable(PlayerID winner, Dictionary<PlayerID, int> cards)
    {
        // Our last trick is announced, and counts then.
        var isTheirLast = !IsOurs(winner) && game!.GameState.players.TrueForAll(static player => player.Hand.cardList.Count == 0);
        queue.Add(nameof(CollectFromTable), () => ShowCollecting(winner, cards, isTheirLast));
        // Until everybody has played, the other team may still declare something better.
        if (game!.GameState is not { gameTricks.Count: 1, setOfDeclarations: { teamID: >= 0 and var team } made })
            return;
        var points = made.GetDeclarationsByTeamId(team).Sum(declarations.ScoreOf);
        queue.Add(nameof(UpdateScore), () => table.Score.Add(IsOurs(SeatOf(team)), points));
    }

    IEnumerator ShowCollecting(PlayerID winner, Dictionary<PlayerID, int> cards, bool isTheirLast)
    {
        yield return new WaitForSeconds(CollectPause);
        yield return Explain(GuideMoment.TrickOver);
        trick.Discards.Clear();
        // Card brushes over card.
        Play(SoundId.giveCard);
        FXController.Instance?.PlaySound(SoundId.giveCard, CardsOwner.DealGap);
        yield return new WaitForSeconds(table.Cards.Collect(winner));
        table.LastTrick.Show(winner, cards);
        if (isTheirLast)
            table.Score.Add(isOurs: false, ScoreCalculatorBase.LastTrickPoints);
    }

    public void PlayerCardsStatus(List<int> playableTrumps, List<int> unplayableCards, List<int> playableCards, Action<int> cardChosen)
    {
        queue.Add(nameof(PlayerCardsStatus), () =>
        {
            if (playableCards.Count == 0)
            {
                table.Hand.StopAsking();
                return;
            }

            if (!table.Hand.IsAsking)
                CallPlayer();
            table.ShowYourTurn(true);
            table.Hand.Ask(playableCards, card =>
            {
                table.ShowYourTurn(false);
                cardChosen(card);
            });
        });
        Guide(GuideMoment.Card);
    }

    /// <summary>What must be played instead follows from a card that may be.</summary>
    void ExplainRefusal(int refused, int playable)
    {
        FXController.Instance?.PlaySoundSparingly(SoundId.wrong, RefusalGap);
        var suit = Card.SuitOf(playable);
        table.Advise(suit == Card.SuitOf(refused) ? "table_go_higher"
            : suit == trick.Discards[0].card?.Suit ? "table_follow_suit" : "table_play_trump");
    }

    public void PlayerSortedCards(Dictionary<int, int> positions, bool instant) =>
        queue.Add(nameof(PlayerSortedCards), () => table.Cards.Sort(positions, instant));

    public void SuitChange(SuitType suit)
    {
        // Nothing to show: the first card of the trick tells its suit.
    }
}
