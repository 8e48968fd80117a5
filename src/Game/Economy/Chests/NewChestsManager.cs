using Harbinet.Foundation;

namespace Harbinet.Economy;

/// <summary>
/// Gets the pack with the looks of all containers, and says which belongs to a tier. A tier outside a row has the nearest look.
/// </summary>
public sealed class NewChestsManager : BaseBundleDownloader<MultiChestBundleDataConfigV2>
{
    public override string BundleAssetName => "new_chests_config";

    public List<ChestAnimatedTemplate?> AnimatedChestTemplate => Looks.DivisionChestConfig.chestAnimatedTemplate;
    public List<ChestAnimatedTemplate?> AnimatedGradeChestTemplate => Looks.GradeChests.chestAnimatedTemplate;
    public List<ChestAnimatedTemplate?> AnimatedGiftTemplate => Looks.GiftConfig.giftAnimatedTemplate;
    public List<Sprite?> DivisionChestSprite => Looks.DivisionChestConfig.chestStaticSprite;
    public List<Sprite?> GradeChestSprite => Looks.GradeChests.chestStaticSprite;
    public List<Sprite?> GiftSprite => Looks.GiftConfig.giftStaticSprite;

    MultiChestBundleDataConfigV2 Looks => ConfigOrPackaged;

    public ChestAnimatedTemplate GetAnimatedTemplate(ContainerType containerType, int division, ChestBundleType chestBundleType) =>
        containerType switch
        {
            ContainerType.Chest => GetChestAnimated(division, chestBundleType),
            ContainerType.Gift => GetGiftAnimated(division),
            ContainerType.Miscellaneous => GetSachetTemplate(),
            _ => Looks.giftsConfig.defaultGiftAnimatedTemplate,
        };

    public Sprite GetStaticSprite(ContainerType containerType, int division, ChestBundleType chestBundleType) => containerType switch
    {
        ContainerType.Chest => GetChestSprite(division, chestBundleType),
        ContainerType.Gift => GetGiftSprite(division),
        _ => Looks.giftsConfig.defaultGiftStaticSprite,
    };

    public ChestAnimatedTemplate GetChestAnimated(int division, ChestBundleType chestBundleType)
    {
        var family = FamilyOf(chestBundleType)
            ?? throw new ArgumentOutOfRangeException(nameof(chestBundleType), chestBundleType, "No such chests.");
        return Pick(family.chestAnimatedTemplate, TierOf(division, chestBundleType), family.defaultChestAnimatedTemplate);
    }

    public Sprite GetChestSprite(int division, ChestBundleType chestBundleType) => FamilyOf(chestBundleType) is { } family
        ? Pick(family.chestStaticSprite, TierOf(division, chestBundleType), family.defaultChestStaticSprite)
        : Looks.divisionChests.defaultChestStaticSprite;

    public ChestAnimatedTemplate GetGiftAnimated(int league) =>
        Pick(Looks.giftsConfig.giftAnimatedTemplate, league, Looks.giftsConfig.defaultGiftAnimatedTemplate);

    public Sprite GetGiftSprite(int league) => Pick(Looks.giftsConfig.giftStaticSprite, league, Looks.giftsConfig.defaultGiftStaticSprite);

    public ChestAnimatedTemplate GetSachetTemplate() => Looks.packetBundleData.packetAnimatedTemplate;

    static int TierOf(int division, ChestBundleType family) => family == ChestBundleType.SuperTable ? 0 : division;

    static T Pick<T>(List<T?> row, int tier, T fallback) where T : class =>
        row.Count == 0 ? fallback : row.Nearest(tier) ?? fallback;

    ChestBundleDataV2? FamilyOf(ChestBundleType family) => family switch
    {
        ChestBundleType.Division => Looks.divisionChests,
        ChestBundleType.Grades => Looks.gradeChests,
        ChestBundleType.SuperTable => Looks.superTableChest,
        _ => null,
    };
}

public sealed class MultiChestBundleDataConfigV2 : BaseBundleConfig
{
    public ChestBundleDataV2 divisionChests = new();
    public ChestBundleDataV2 gradeChests = new();
    public ChestBundleDataV2 superTableChest = new();
    public GiftBundleData giftsConfig = new();
    public PacketBundleData packetBundleData = new();

    public ChestBundleDataV2 DivisionChestConfig => divisionChests;
    public ChestBundleDataV2 GradeChests => gradeChests;
    public ChestBundleDataV2 SuperTableChestConfig => superTableChest;
    public GiftBundleData GiftConfig => giftsConfig;
    public PacketBundleData PacketBundleData => packetBundleData;
}

/// <summary>One row of chests, by tier.</summary>
public sealed class ChestBundleDataV2
{
    public List<ChestAnimatedTemplate?> chestAnimatedTemplate = [];
    public List<Sprite?> chestStaticSprite = [];
    public ChestAnimatedTemplate defaultChestAnimatedTemplate = null!;
    public Sprite defaultChestStaticSprite = null!;
}

public sealed class GiftBundleData
{
    public List<ChestAnimatedTemplate?> giftAnimatedTemplate = [];
    public List<Sprite?> giftStaticSprite = [];
    public ChestAnimatedTemplate defaultGiftAnimatedTemplate = null!;
    public Sprite defaultGiftStaticSprite = null!;
}

public sealed class PacketBundleData
{
    public ChestAnimatedTemplate packetAnimatedTemplate = null!;
    public Sprite packetCollectiblesSprite = null!;
    public Sprite packetEmojiSprite = null!;
}
