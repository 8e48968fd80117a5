namespace Harbinet.Zivazo.Core.DataModel;

/// <summary>The places where cards lie. A seat's zones are numbered from its first: seat 2 has hand 2, table 6 and won cards 10.</summary>
public enum ZoneId : sbyte
{
    Deck = -2,
    Trick = -1,
    Player1Hand = 0,
    Player2Hand = 1,
    Player3Hand = 2,
    Player4Hand = 3,
    Player1Game = 4,
    Player2Game = 5,
    Player3Game = 6,
    Player4Game = 7,
    Player1CollectedCards = 8,
    Player2CollectedCards = 9,
    Player3CollectedCards = 10,
    Player4CollectedCards = 11,
    TurnedUpCardOnTable = 12,
    TurnedUpCardOnUserTakePopup = 13,
    Player2Declarations = 14,
    Player3Declarations = 15,
    Player4Declarations = 16,
}
