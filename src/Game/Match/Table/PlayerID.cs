namespace ZivazoV2;

/// <summary>The seats as the local player sees them. The local player always sits at the bottom, the partner opposite.</summary>
public enum PlayerID
{
    Bottom = 0,
    Left = 1,
    Top = 2,
    Right = 3,
    None = 4,
}
