/*
 * Gathers what the goals need to judge one move. The constructor stores its inputs, builds the
 * Inference, and then lets Prepare work out the legal cards, the place in the trick and the role.
 * Those results aren't refreshed when the game moves on, while TrickCount and Trump read GameState
 * afresh, so a new decision needs a new Context. The goals then combine these facts through
 * ByPosition, ByRole and the suit queries.
 */
namespace GOAI.Core;

public enum Role
{
    Attack = 0,
    Defense = 1,
}

/// <summary>One decision as the goals see it: the deal, the cards that may be played and what is known of the others.</summary>
public sealed class Context
{
    int _position;

    public Context(int playerId, GameState gameState, IActionValidator actionValidator,
        IScoreCalculator scoreCalculator, int zivazoContractChosenCardId)
    {
        PlayerId = playerId;
        GameState = gameState;
        ActionValidator = actionValidator;
        ScoreCalculator = scoreCalculator;
        ZivazoContractChosenCardId = zivazoContractChosenCardId;
        Inference = new Inference(playerId, gameState);
        Prepare();
    }

    public int PlayerId { get; }
    public GameState GameState { get; }
    public Inference Inference { get; }
    public IActionValidator ActionValidator { get; }
    public IScoreCalculator ScoreCalculator { get; }
    public int ZivazoContractChosenCardId { get; }
    public List<Card> ValidCards { get; set; } = [];
    public Role Role { get; set; }

    /// <summary>0 leads the trick, 3 plays last.</summary>
    public int Position => _position;

    public int TrickCount => GameState.gameTricks.Count;

    public SuitType Trump => GameState.contract?.Trump ?? SuitType.Undefined;

    /// <summary>
    /// Needs a contract, since the points of a card are counted under it.
    /// </summary>
    public int CardScore(Card card) => ScoreCalculator.GetCardScore(card, GameState.contract!);

    /// <summary>
    /// When no suit has been led, CurrentSuit is null and the answer is false, so a leader's cards
    /// count as not following.
    /// </summary>
    public bool CardFollowsSuit(Card card) => GameState.CurrentSuit == card.Suit;

    public bool CardIsTrump(Card card) => card.Suit == Trump;

    /// <summary>
    /// Partners sit two seats apart: for player 3 this gives (3 + 2) % 4 = 1.
    /// </summary>
    public int GetPartnerId() => (PlayerId + 2) % 4;

    public int[] GetOpponentIds() => [(PlayerId + 1) % 4, (PlayerId + 3) % 4];

    /// <summary>
    /// A suit counts as void once none of its cards has a probability above 0 for that player,
    /// whether through a refusal to follow or because the cards are known to be elsewhere.
    /// </summary>
    public bool IsPlayerVoidInSuit(int playerId, SuitType suit)
    {
        foreach (var card in GameState.allCards)
        {
            if (card.Suit == suit && Inference.GetCardProbability(playerId, card) > 0)
                return false;
        }

        return true;
    }

    public bool IsPartnerVoidInSuit(SuitType suit) => IsPlayerVoidInSuit(GetPartnerId(), suit);

    public bool DoOpponentsHaveCardsInSuit(SuitType suit) =>
        !IsPlayerVoidInSuit((PlayerId + 1) % 4, suit) || !IsPlayerVoidInSuit((PlayerId + 3) % 4, suit);

    public bool IsEarlyGame(int trickThreshold) => TrickCount < trickThreshold;

    public bool IsLateGame(int trickThreshold) => TrickCount >= trickThreshold;

    /// <summary>The factor for the player's place in the trick; a player outside the trick gets 0.</summary>
    public float ByPosition(float leading, float second, float third, float last) => Position switch
    {
        0 => leading,
        1 => second,
        2 => third,
        3 => last,
        _ => 0f,
    };

    public float ByRole(float attack, float defense) => Role == Role.Attack ? attack : defense;

    void Prepare()
    {
        ValidCards = CalculateValidCards(PlayerId);
        _position = CalculatePosition(PlayerId);
        Role = CalculateRole();
    }

    List<Card> CalculateValidCards(int playerId)
    {
        var valid = new List<Card>(8);
        foreach (var cardId in GameState.players.First(player => player.Id == playerId).Hand.cardList)
        {
            if (Seats.LegalPlay(GameState, playerId, cardId, ActionValidator) is not null)
                valid.Add(GameUtils.GetCardById(cardId));
        }

        return valid;
    }

    /// <summary>
    /// IndexOf gives -1 for a player outside the order; ByPosition then yields 0, and goals that
    /// test Position &lt; 2 drop out too.
    /// </summary>
    int CalculatePosition(int playerId) => GameState.GetOrderedPlayersId().IndexOf(playerId);

    Role CalculateRole()
    {
        // Without a contract the taker is null and equals no id, which makes the role Defense.
        var taker = GameState.contract?.Subscriber;
        return taker == PlayerId || taker == GetPartnerId() ? Role.Attack : Role.Defense;
    }
}
