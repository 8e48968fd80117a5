namespace Harbinet.Events;

/// <summary>How the race stands for the player.</summary>
public enum RaceState
{
    NoRace = 0,
    NotInClub = 1,
    InProgress = 2,

    /// <summary>The last race is over, and gifts of its goals wait.</summary>
    PersonalGoalsRedeem = 3,

    /// <summary>The last race is over, and the club has won a prize.</summary>
    ConcludedWon = 4,

    /// <summary>The last race is over without a prize.</summary>
    AllOff = 5,
}
