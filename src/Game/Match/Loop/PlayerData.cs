namespace ZivazoV2.Data;

/// <summary>Which player of the rules sits where on the table.</summary>
public sealed class PlayerData(int player_id, PlayerID player_position)
{
    int ID = player_id;

    public int id { get => ID; set => ID = value; }
    public PlayerID marshallID { get; set; } = player_position;

    public override string ToString() => $"[PlayerData: marshallID={marshallID}, id={ID}]";
}
