namespace Zivazo;

/// <summary>A club as the game knows it.</summary>
public sealed class ZivazoClubData
{
    /// <summary>The points of the step that its weekly chest is at; none without a chest this week.</summary>
    public int? CurrentChestSegmentPoints { get; set; }
}
