using static Zivazo.TagMultiplierExtensions;

namespace Zivazo;

/// <summary>What "WaitingRoomPanel" is opened with.</summary>
public sealed class WaitingRoomSceneContext(bool isChooseTableMatch) : ISceneContext
{
    public string? specialEventID;

    /// <summary>The player comes from a live match at the same table.</summary>
    public bool rematch;

    /// <summary>One of a new player's first matches, from which there is no way back.</summary>
    public bool isAFMatch;

    public MatchType matchType;
    public string? tournamentId;
    public float coinsMultiplier = 1;

    /// <summary>An express ticket paid for the table's video.</summary>
    public bool hasSkippedVideo;

    public TableMultiplier? selectedMultiplier;

    public GameTable GameTable { get; set; } = null!;
    public bool IsChooseTableMatch => isChooseTableMatch;
    public TableMultiplier SelectedMultiplier => selectedMultiplier ??= new();
}
