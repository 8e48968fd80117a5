using Harbinet.Foundation;
using Zivazo;

namespace Harbinet.Club;

/// <summary>An older form that nothing sends: the clubs service has a record of its own for this call.</summary>
public sealed class Club_CreateEventDataInput : BaseDataInput
{
    [Stored("name")] public string Name { get; set; } = "";
    [Stored("description")] public string Description { get; set; } = "";
    [Stored("logo")] public ClubLogoData? Logo { get; set; }
    [Stored("minDivision")] public int MinDivision { get; set; }

    /// <summary>1 or 0.</summary>
    [Stored("isPublic")] public int IsPublic { get; set; }

    public override string EventName => "Club_Create";
}

public sealed class Club_LeaderboardDishesEventDataInput : BaseDataInput
{
    public override string EventName => "Club_LeaderboardDishes";
}

public sealed class Club_LeaderboardDishesEventDataOutput : BaseDataOutput
{
    [Stored("entries")] public List<ClubLBDishesItem> Entries { get; set; } = [];
}
