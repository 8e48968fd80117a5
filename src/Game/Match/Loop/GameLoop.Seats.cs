using Harbinet.Zivazo.Core.Rules;
using ZivazoV2.Data;

namespace ZivazoV2;

/// <summary>The players of the rules and the seats of the table: the local player sits at the bottom.</summary>
public partial class GameLoop
{
    PlayerData[] playersData = [];

    /// <summary>The local player's team in the rules.</summary>
    public int MyTeamId => GetMyTeamIndex();

    void CreateSeatMap() =>
        playersData = [.. Enumerable.Range(0, 4).Select(seat => new PlayerData((room.MyIndex + seat) % 4, (PlayerID)seat))];

    /// <summary>Where a player sits; nowhere for somebody who isn't at the table.</summary>
    public PlayerID? GetMarshallID(int playerId) => Array.Find(playersData, data => data.id == playerId)?.marshallID;

    /// <summary>Who sits there; -1 for nobody.</summary>
    public int GetPlayerIDFromMarshallID(PlayerID player) => Array.Find(playersData, data => data.marshallID == player)?.id ?? -1;

    public PlayerID? GetCurrentMarshallID() => GetMarshallID(game.GameState.currentPlayerId);

    public int GetMyTeamIndex() => room.GetMyLogicTeamIndex();

    public int GetOtherTeamIndex() => (GetMyTeamIndex() + 1) % 2;

    public static int GetPlayerTeam(int playerId) => MatchCourse.TeamOf(playerId);
}
