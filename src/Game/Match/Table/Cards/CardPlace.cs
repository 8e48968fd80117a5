namespace ZivazoV2;

public enum CardArea
{
    /// <summary>The pack from which cards are dealt.</summary>
    Deck,
    /// <summary>The pack beside the card that is turned up from it.</summary>
    DeckAside,
    /// <summary>The local player's open hand.</summary>
    Hand,
    /// <summary>The backs beside another player's portrait.</summary>
    Fan,
    /// <summary>In front of the player who played it.</summary>
    Trick,
    /// <summary>The card that is turned up for the bidding.</summary>
    TurnedUp,
    /// <summary>Won by a player, out of sight behind the portrait.</summary>
    Won,
}

/// <summary>
/// Where a card lies in terms of the game. What that means on the screen is computed anew in each frame, so turning
/// or resizing the window moves every card with it, also one in flight.
/// </summary>
/// <param name="Index">From the left, or from the bottom of a pile.</param>
/// <param name="Count">How many lie in the same area.</param>
public readonly record struct CardPlace(CardArea Area, PlayerID Player = PlayerID.None, int Index = 0, int Count = 1)
{
    public static readonly CardPlace Deck = new(CardArea.Deck);

    public static CardPlace Hand(int index, int count) => new(CardArea.Hand, PlayerID.Bottom, index, count);

    public static CardPlace Trick(PlayerID player) => new(CardArea.Trick, player);

    public static CardPlace Won(PlayerID player) => new(CardArea.Won, player);
}
