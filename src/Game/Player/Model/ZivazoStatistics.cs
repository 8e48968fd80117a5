using Harbinet.DataModel.Implementation;
using Harbinet.Foundation;

namespace Harbinet.Zivazo.Core.DataModel;

/// <summary>What a player has done at the tables and in the restaurant tower. A "game" is one deal of a match.</summary>
public sealed class ZivazoStatistics : Statistics
{
    [Stored("rezivazos")] public long Rezivazos { get => ValidateValue(field); set; }
    [Stored("declarations")] public long Declarations { get => ValidateValue(field); set; }
    [Stored("gameWonAttack")] public long GameWonAttack { get => ValidateValue(field); set; }
    [Stored("gameWonDefense")] public long GameWonDefense { get => ValidateValue(field); set; }
    [Stored("winGeneral")] public long WinGeneral { get => ValidateValue(field); set; }
    [Stored("capots")] public long Capots { get => ValidateValue(field); set; }
    [Stored("dixDeDers")] public long DixDeDers { get => ValidateValue(field); set; }
    [Stored("matchesPlayed")] public long MatchesPlayed { get => ValidateValue(field); set; }
    [Stored("matchesWon")] public long MatchesWon { get => ValidateValue(field); set; }
    [Stored("playZivazo")] public long PlayZivazo { get => ValidateValue(field); set; }
    [Stored("playCoinche")] public long PlayCoinche { get => ValidateValue(field); set; }
    [Stored("fpRecipes")] public long RecipesDone { get => ValidateValue(field); set; }
    [Stored("fpFloors")] public long Floors { get => ValidateValue(field); set; }
    [Stored("fpDonations")] public long Donations { get => ValidateValue(field); set; }

    public long MatchPlayed => MatchesPlayed;

    public long MatchWon => MatchesWon;

    /// <summary>From 0 to 100.</summary>
    public float MatchWonPercentage => MatchesPlayed == 0 ? 0 : MatchesWon * 100f / MatchesPlayed;
}

public sealed class ZivazoTimedStatistics : TimedStatistics<ZivazoStatistics>;
