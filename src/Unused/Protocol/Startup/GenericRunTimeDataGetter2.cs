using Harbinet.Competition;
using Harbinet.Events;
using Harbinet.Foundation;
using Harbinet.TowerClubWar.Server;

namespace Zivazo;

public sealed class GenericRunTimeDataGetter2EventDataInput : BaseDictionaryDataInput
{
    public const string RequestedConfigsKey = "requestedConfigs";

    public override string EventName => "GenericRunTimeDataGetter2";
}

public sealed class GenericRunTimeDataGetter2EventDataOutput : BaseDataOutput
{
    [Stored("ExternalScheduleModule")] public ExternalSchedulesContainer? ExternalScheduleModule1 { get; set; }
    [Stored("CollectiblesModule")] public CollectibleCollectionsContainer? CollectiblesModule1 { get; set; }
    [Stored("PersonalGoalsModule")] public PersonalGoalsContainer? PersonalGoalsModule1 { get; set; }
    [Stored("TowerClubWarModule")] public TowerClubWarResponse? TowerClubWarModule1 { get; set; }
    [Stored("CouponModule")] public CouponsDataContainer? CouponModule1 { get; set; }
    [Stored("MonthlyPassModule")] public MonthlyPassDataContainer? MonthlyPassModule1 { get; set; }
    [Stored("AdventureModule")] public AdventureData? AdventureModule1 { get; set; }
}
