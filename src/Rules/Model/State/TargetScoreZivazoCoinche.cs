namespace Harbinet.Zivazo.Core.DataModel;

/// <summary>The values of a Coinche bid. Eighty is stored as 81, since 81 points are what it takes to make it.</summary>
public enum TargetScoreZivazoCoinche
{
    A80 = 81,
    A90 = 90,
    A100 = 100,
    A110 = 110,
    A120 = 120,
    A130 = 130,
    A140 = 140,
    A150 = 150,
    A160 = 160,
    Capot = 250,
    General = 500,
}
