namespace Harbinet.Club;

// The weekly chest.
public sealed partial class ZivazoClubData
{
    public long CurrentChestTotalPoints => 0;

    /// <summary>The points of the chest that the club is filling.</summary>
    public long? CurrentChestTarget => null;

    /// <summary>The member's victories for this week's chest; negative for who has no part in it.</summary>
    public int ContributionOf(string memberId) => 0;
}
