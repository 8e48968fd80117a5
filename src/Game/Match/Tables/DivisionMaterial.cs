namespace Zivazo;

/// <summary>The looks of a table. The numbers are the stored values.</summary>
public enum DivisionMaterial
{
    Default = 0,
    Wood = 1,
    Bronze = 2,
    Silver = 3,
    Gold = 4,
    Sapphire = 5,
    Ruby = 6,
    Emerald = 7,
    Amethyst = 8,
    Diamond = 9,
    MonthlyPass = 10,
}
