namespace Harbinet.Home;

public enum ForceFunSectionPosition
{
    Bottom = 0,
    Middle = 5,
    Event = 7,
    Top = 10,
}

public enum FunSectionPriority
{
    Default = 0,
    Tournament = 10,
    HorseRace = 20,
    Palace = 30,
    ClubWar = 40,
    SantaStorage = 50,
    Collectibles = 100,
}

public enum NotificationPriority
{
    TournamentSubscribed = 45,
    ClubWarIncoming = 47,
    FoodPalacePreparationReady = 50,
    FoodPalaceFloorReady = 55,
    FoodPalaceVideoReady = 60,
    TournamentNew = 65,
    ClubWarNew = 67,
    CollectiblesRedeem = 68,
    ConversionEventCollectibleAlbumComplete = 69,
    TournamentRedeem = 70,
    HorseRaceRedeem = 75,
    ClubWarRedeemAllCollections = 80,
    ClubWarRedeemCollection = 85,
    FoodPalaceRedeemReady = 90,
    ClubWarRedeemConcluded = 100,
}

/// <summary>How a section's tile looks.</summary>
public sealed class FunSectionData
{
    /// <summary>Picks the colour of the tile's ground.</summary>
    public enum Channel { Red, Green, Blue, Alpha, All }

    public string titleKey = "";
    public string subTitleKey = "";
    public Sprite? sectionSprite;
    public Channel channel;

    /// <summary>The one of the first steps that unlocks it.</summary>
    public string ftueMissionIdToUnlock = "";

    public bool hasTimer;
    public int daysNewFromEventStart = 1;
    public FunSectionPriority priority;

    public Sprite? SectionSpriteOverride { get; set; }
    public string? TitleKeyOverride { get; set; }
    public string? SubTitleKeyOverride { get; set; }

    public string TitleKey => string.IsNullOrEmpty(TitleKeyOverride) ? titleKey : TitleKeyOverride;
    public string SubTitleKey => string.IsNullOrEmpty(SubTitleKeyOverride) ? subTitleKey : SubTitleKeyOverride;
    public Sprite? SectionSprite => SectionSpriteOverride ?? sectionSprite;

    public string GetChannelColor() => channel switch
    {
        Channel.Red => "rose",
        Channel.Green => "green",
        Channel.Blue => "blue",
        Channel.Alpha => "violet",
        _ => "teal",
    };
}

/// <summary>What a section has to say in the bubble above the castle.</summary>
/// <param name="onClick">What a tap does in place of pressing the section.</param>
public sealed record HomeNotificationInfo(FunSection owner, string descriptionKey, Sprite? iconSprite,
    NotificationPriority priority, Action? onClick = null)
{
    public void PerformClickAction() => (onClick ?? owner.OnSectionPressed)();
}
