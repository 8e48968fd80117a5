namespace ZivazoV2;

/// <summary>
/// Owns the views of the 32 cards and moves them between the areas of the table. Backs lie below the portraits, the
/// trick above them, and the local hand above everything.
/// </summary>
public sealed class CardsOwner : Component
{
    /// <summary>Between two cards that are dealt.</summary>
    public const float DealGap = 0.06f;

    const float DealTime = 0.22f;
    const float PlayTime = 0.26f;
    const float CollectTime = 0.35f;
    const float SortTime = 0.2f;

    readonly List<CardView> deck = [];
    readonly Dictionary<PlayerID, List<CardView>> hands = new()
    {
        [PlayerID.Bottom] = [], [PlayerID.Left] = [], [PlayerID.Top] = [], [PlayerID.Right] = [],
    };
    readonly Dictionary<PlayerID, CardView> trick = [];

    public TableLayout Layout { get; set; } = null!;
    public Transform BelowSeats { get; set; } = null!;
    public Transform OnTable { get; set; } = null!;
    public Transform InHand { get; set; } = null!;

    /// <summary>The local player's cards from the left.</summary>
    public IReadOnlyList<CardView> Hand => hands[PlayerID.Bottom];

    public CardView? TurnedUp { get; private set; }

    double handRestsAt;

    /// <summary>Cards fly into the local hand, or find their order.</summary>
    public bool IsHandMoving => Time.Now < handRestsAt;

    /// <summary>Every card goes back into the pack, face down, ready for a deal.</summary>
    public void ResetCards(bool setActive)
    {
        foreach (var card in hands.Values.SelectMany(static hand => hand).Concat(trick.Values).Append(TurnedUp))
            if (card is not null && !deck.Contains(card))
                deck.Add(card);
        foreach (var hand in hands.Values)
            hand.Clear();
        trick.Clear();
        TurnedUp = null;

        while (deck.Count < 32)
            deck.Add(CardView.Create(OnTable, Layout));
        for (var i = 0; i < deck.Count; i++)
        {
            var card = deck[i];
            card.Transform.SetParent(OnTable, worldPositionStays: false);
            card.Show(-1, open: false);
            card.Dim(false);
            card.Glow(false);
            card.Raise(0, 0);
            card.PutAt(CardPlace.Deck with { Index = i });
            card.SceneObject.SetActive(setActive);
        }
    }

    /// <summary>Deals from the top of the pack; gives the seconds until the last card has arrived.</summary>
    /// <param name="gap">The seconds between two cards.</param>
    public float Deal(PlayerID player, int[] ids, Action? cardLeaves = null, float gap = DealGap)
    {
        var hand = hands[player];
        foreach (var id in ids)
        {
            var card = id == TurnedUp?.Id ? TakeTurnedUp() : TakeFromDeck();
            card.Show(id, open: card.IsOpen);
            hand.Add(card);
        }

        for (var i = 0; i < hand.Count; i++)
        {
            var card = hand[i];
            var isNew = i >= hand.Count - ids.Length;
            var delay = isNew ? (i - (hand.Count - ids.Length)) * gap : 0;
            Lift(card, player == PlayerID.Bottom ? InHand : BelowSeats);
            var move = card.MoveTo(PlaceInHand(player, i), DealTime, Ease.OutCubic, open: player == PlayerID.Bottom, delay);
            if (isNew && cardLeaves is not null)
                move.OnStart(cardLeaves);
        }

        var seconds = DealTime + (ids.Length - 1) * gap;
        if (player == PlayerID.Bottom)
            handRestsAt = Time.Now + seconds;
        return seconds;
    }

    public float TurnUp(int id)
    {
        var card = TakeFromDeck();
        TurnedUp = card;
        card.Show(id, open: false);
        Lift(card, OnTable);
        card.MoveTo(new CardPlace(CardArea.TurnedUp), 0.4f, Ease.OutCubic, open: true);
        for (var i = 0; i < deck.Count; i++)
            if (deck[i].Place.Area == CardArea.Deck)
                deck[i].MoveTo(new CardPlace(CardArea.DeckAside, Index: deck[i].Place.Index), 0.4f, Ease.OutCubic);
        return 0.4f;
    }

    /// <summary>Lays a player's card on the table, whether it was known before or not.</summary>
    public float Play(PlayerID player, int id)
    {
        var hand = hands[player];
        var card = hand.Find(held => held.Id == id) ?? hand.LastOrDefault() ?? TakeFromDeck();
        hand.Remove(card);
        if (card.Id != id)
            card.Show(id, card.IsOpen);
        card.Dim(false);
        trick[player] = card;
        Lift(card, OnTable);
        card.MoveTo(CardPlace.Trick(player), PlayTime, Ease.OutBack, open: true);
        Close(player);
        return PlayTime;
    }

    /// <summary>Marks the card that wins the trick so far.</summary>
    public void MarkWinning(PlayerID? player)
    {
        foreach (var (seat, card) in trick)
            card.Glow(seat == player);
    }

    public float Collect(PlayerID winner)
    {
        foreach (var card in trick.Values)
        {
            card.Glow(false);
            Lift(card, BelowSeats);
            card.MoveTo(CardPlace.Won(winner), CollectTime, Ease.InCubic).OnComplete(() => card.SceneObject.SetActive(false));
            deck.Insert(0, card);
        }

        trick.Clear();
        return CollectTime;
    }

    /// <summary>Puts the local hand in order, each card at its position from the left.</summary>
    public void Sort(IReadOnlyDictionary<int, int> positions, bool instant)
    {
        var hand = hands[PlayerID.Bottom];
        var sorted = hand.OrderBy(card => positions.GetValueOrDefault(card.Id, int.MaxValue)).ToList();
        if (sorted.SequenceEqual(hand))
            return;
        hand.Clear();
        hand.AddRange(sorted);
        if (!instant)
            handRestsAt = Math.Max(handRestsAt, Time.Now + SortTime);
        Close(PlayerID.Bottom, instant);
    }

    /// <summary>Goes through the local hand, also when every card lies where it belongs: the player has asked for order.</summary>
    public void Ripple()
    {
        const float gap = 0.03f;
        for (var i = 0; i < Hand.Count; i++)
        {
            var card = Hand[i];
            Tweens.Kill(card.Transform);
            // The window may change meanwhile, and an impatient player presses again.
            card.FindPlace();
            card.Transform.TweenPunchScale(new Vector3(0.07f, 0.07f, 0), 0.25f, vibrations: 2).SetDelay(i * gap).OnComplete(card.FindPlace);
        }
    }

    /// <summary>The cards of a hand close the gaps.</summary>
    public void Close(PlayerID player, bool instant = false)
    {
        var hand = hands[player];
        for (var i = 0; i < hand.Count; i++)
        {
            var card = hand[i];
            card.Transform.SetAsLastSibling();
            var place = PlaceInHand(player, i);
            if (instant)
                card.PutAt(place);
            else if (card.Place != place || card.HeldAt is not null)
                card.MoveTo(place, SortTime, Ease.OutCubic);
        }
    }

    CardPlace PlaceInHand(PlayerID player, int index) => player == PlayerID.Bottom
        ? CardPlace.Hand(index, hands[player].Count)
        : new CardPlace(CardArea.Fan, player, index, hands[player].Count);

    CardView TakeTurnedUp()
    {
        var card = TurnedUp!;
        TurnedUp = null;
        return card;
    }

    CardView TakeFromDeck()
    {
        if (deck.Count == 0)
            deck.Add(CardView.Create(OnTable, Layout));
        var card = deck[^1];
        deck.RemoveAt(deck.Count - 1);
        card.SceneObject.SetActive(true);
        return card;
    }

    static void Lift(CardView card, Transform layer)
    {
        card.Transform.SetParent(layer, worldPositionStays: false);
        card.Transform.SetAsLastSibling();
    }
}
