using Harbinet.Zivazo.Core.DataModel;

namespace Harbinet.Zivazo.Core.Rules;

/// <summary>The answer to "may this be played now?": <see cref="Ok"/>, or the first rule that the move breaks.</summary>
public enum ActionValidity
{
    Ok = 0,
    NotYourTurn = 1,
    WrongGamePhase = 2,

    /// <summary>A bid that the round doesn't allow.</summary>
    ContractError = 3,

    EmptyHand = 4,
    GameStarted = 5,

    /// <summary>There is no contract to coinche.</summary>
    NoContractSubscribed = 6,

    /// <summary>The card isn't in the hand, or it breaks the rules of following, trumping and over-trumping.</summary>
    NotValidCard = 7,

    DeclarationError = 8,
    DeclarationSetIsLowerThanWinning = 9,
    EmptyDeck = 10,
    WrongGameMode = 11,
    DuplicateDeclaration = 12,

    /// <summary>No bid has this value.</summary>
    InvalidTargetScore = 13,

    AlreadyCoinched = 14,
    ContractValueMustIncrease = 15,
    CannotCoincheTeammate = 16,
}

/// <summary>Judges a move against a state without changing either. Whatever a move holds, the answer is a code and no exception.</summary>
public interface IActionValidator : IActionVisitor<ActionValidity>;
