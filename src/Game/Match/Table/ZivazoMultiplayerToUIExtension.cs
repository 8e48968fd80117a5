namespace ZivazoV2;

public static class ZivazoMultiplayerToUIExtension
{
    /// <summary>The local player's team as the rules number it.</summary>
    public static int GetMyLogicTeamIndex(this ICurrentRoom room) => room.MyIndex % 2;
}
