namespace Harbinet.Zivazo.Core.DataModel;

/// <summary>A seat, 0 to 3. Partners sit opposite: seats 0 and 2 are team 0, seats 1 and 3 team 1.</summary>
public sealed class Player
{
    public Player() { }

    public Player(int id, int teamId)
    {
        Id = id;
        TeamId = teamId;
    }

    public int Id { get; set; }
    public int TeamId { get; set; }

    // The game gives every player its zones before anyone sees it; only a player read from the wire lacks them.
    public PlayerHand Hand { get; set; } = null!;
    public PlayerGame Game { get; set; } = null!;
    public PlayerCollectedCards collectedCards { get; set; } = null!;

    public override string ToString() => $"[Player: Hand={Hand}, Game={Game}, collectedCards={collectedCards}]";
}
