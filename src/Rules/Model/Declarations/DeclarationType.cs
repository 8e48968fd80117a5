namespace Harbinet.Zivazo.Core.DataModel;

/// <summary>
/// What a declaration is. The numbers are for the wire and for showing; the points that a declaration
/// scores depend on the contract: ask the score calculator.
/// </summary>
public enum DeclarationType
{
    Sequence = 0,
    Carre = 1,
    Third = 20,
    Fourth = 50,
    Fifth = 100,
    FourOfAKind = 101,
    FourOfNines = 150,
    FourOfJacks = 200,
    Eight = 99999,
}
