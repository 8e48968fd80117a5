using Harbinet.Analytics;
using Harbinet.Economy;
using StoreCurrency = Harbinet.Store.Backend.CurrencyType;

namespace Zivazo;

/// <summary>The ids, icons and names that the whole game shares.</summary>
public static class Consts
{
    public const string CurrencyCoins = "currency.coins";
    public const string MatchOutcomeCurrencyCoins = "match.outcome.currency.coins";
    public const string CurrencyTokens = "currency.tokens";
    public const string MatchOutcomeCurrencyTokens = "match.outcome.currency.tokens";
    public const string CurrencyPlayBlackOrRed = "currency.PlayBlackOrRed";
    public const string CurrencySeasonCoupons = "currency.seasonCoupons";
    public const string CurrencyScratchTicketLow = "currency.ScratchTicketLow";
    public const string CurrencyScratchTicketMedium = "currency.ScratchTicketMedium";
    public const string CurrencyScratchTicketHigh = "currency.ScratchTicketHigh";
    public const string CurrencyPartialScratchTicketLow = "currency.partial.ScratchTicketLow";
    public const string CurrencyMonthlyCoins = "currency.monthlyCoins";
    public const string ChampionshipPoint = "league.coinPoint";
    public const string CurrencyMonthlyPoint = "currency.passPoints";
    public const string CurrencyTelevisionWatch = "currency.televisionWatch";
    public const string CurrencyPlinkoPlay = "currency.plinkoPlay";
    public const string CurrencyPartialPlinkoPlay = "currency.partial.plinkoPlay";
    public const string CurrencyPlinkoExp = "currency.plinkoExp";
    public const string CurrencySkipTicket = "currency.rvSkipTicket";
    public const string SkipTicket = "rvSkipTicket";
    public const string CurrencyLuckyWheelSpin = "currency.lucky_wheel_spin";
    public const string ClubWarSword = "clubWarSword";
    public const string CurrencyClubWarSword = "currency.clubWarSword";
    public const string HorseRaceDonation = "horseRace.donation";
    public const string HorseRaceIngredient = "items.horseRaceIngredient";
    public const string HorseRaceIngredientBooster = "items.hayBooster";
    public const string IngredientShortCode = "ingredient_";
    public const string forkTokenId = "forkToken";
    public const string genericIngredient = "generic_ingredient";
    public const string EmojiRandomId = "emoji_pack_random";

    public const string coinSpriteRichText = "<sprite name=\"coins\">";
    public const string tokenSpriteRichText = "<sprite name=\"tokens\">";
    public const string seasonalCouponSpriteRichText = "<sprite name=\"SeasonalCoupon\">";
    public const string chest = "<sprite name=\"chest\">";
    public const string forkToken = "<sprite name=\"forkToken\">";
    public const string videoIcon = "<sprite name=\"video\">";
    public const string expressTicketIcon = "<sprite name=\"expressTicket\">";
    public const string blackOrRed = "<sprite name=\"playblackorred\">";
    public const string scratchTicketHigh = "<sprite name=\"scratchtickethigh\">";
    public const string scratchTicketMedium = "<sprite name=\"scratchticketmedium\">";
    public const string scratchTicketLow = "<sprite name=\"scratchticketlow\">";
    public const string ingredients = "<sprite name=\"ingredients\">";
    public const string monthlyCoins = "<sprite name=\"monthlyCoins\">";
    public const string monthlyPoint = "<sprite name=\"passPoint\">";
    public const string genericIngredientFormat = "<sprite name=\"generic_ingredient\">";
    public const string ingredientFormat = "<sprite name=\"{0}\">";
    public const string ingredientFormatTint = "<sprite name=\"{0}\" tint=1>";
    public const string raceIngredient = "<sprite=6>";
    public const string clubWarV2SwordRichText = "<sprite=17>";

    public const string homeSceneName = "Home";
    public const string gameplaySceneName = "Gameplay3D";
    public const string clubChestEventKey = "club_chest";
    public const string dailyMissionEventKey = "missions";
    public const string superTableEventKey = "super_table";
    public const string tournamentEventKey = "tournament";
    public const string duelsEventKey = "duels";
    public const string tournamentLevel = "tournament_level_";
    public const string firstTimeKey = "isFirstTime_";
    public const string trophyStaticTrigger = "STATIC";
    public const string trophyIdleTrigger = "IDLE";
    public const string trophyVoidTrigger = "VOID";

    /// <summary>The currencies that the server keeps.</summary>
    public static IReadOnlyDictionary<string, CurrencyType> CurrencyIdToCurrencyType { get; } = new Dictionary<string, CurrencyType>
    {
        [CurrencyCoins] = CurrencyType.Coins,
        [CurrencyTokens] = CurrencyType.Tokens,
        [CurrencyMonthlyCoins] = CurrencyType.MonthlyCoins,
        [CurrencyPlinkoExp] = CurrencyType.PlinkoExp,
        [ChampionshipPoint] = CurrencyType.ChampionshipPoint,
        [CurrencyScratchTicketLow] = CurrencyType.ScratchTicketLow,
        [CurrencyScratchTicketMedium] = CurrencyType.ScratchTicketMedium,
        [CurrencyScratchTicketHigh] = CurrencyType.ScratchTicketHigh,
        [CurrencyPlayBlackOrRed] = CurrencyType.PlayBlackOrRed,
        [CurrencySkipTicket] = CurrencyType.ExpressTicket,
        [CurrencySeasonCoupons] = CurrencyType.SeasonalCoupons,
    };

    /// <summary>Rich-text icons by the server's ids.</summary>
    public static IReadOnlyDictionary<string, string> CurrencyToIconMap { get; } = new Dictionary<string, string>
    {
        [CurrencyCoins] = coinSpriteRichText,
        [MatchOutcomeCurrencyCoins] = coinSpriteRichText,
        [CurrencyTokens] = tokenSpriteRichText,
        [MatchOutcomeCurrencyTokens] = tokenSpriteRichText,
        [CurrencySeasonCoupons] = seasonalCouponSpriteRichText,
        [CurrencyPlayBlackOrRed] = blackOrRed,
        [CurrencyScratchTicketHigh] = scratchTicketHigh,
        [CurrencyScratchTicketMedium] = scratchTicketMedium,
        [CurrencyScratchTicketLow] = scratchTicketLow,
        [CurrencyMonthlyCoins] = monthlyCoins,
        [CurrencyMonthlyPoint] = monthlyPoint,
        [HorseRaceDonation] = raceIngredient,
    };

    /// <summary>Rich-text icons by currency.</summary>
    public static IReadOnlyDictionary<CurrencyType, string> CurrencyTypeIconMap { get; } = new Dictionary<CurrencyType, string>
    {
        [CurrencyType.Coins] = coinSpriteRichText,
        [CurrencyType.Tokens] = tokenSpriteRichText,
        [CurrencyType.PlayBlackOrRed] = blackOrRed,
        [CurrencyType.ScratchTicketHigh] = scratchTicketHigh,
        [CurrencyType.ScratchTicketMedium] = scratchTicketMedium,
        [CurrencyType.ScratchTicketLow] = scratchTicketLow,
        [CurrencyType.Ingredients] = ingredients,
        [CurrencyType.SeasonalCoupons] = seasonalCouponSpriteRichText,
        [CurrencyType.MonthlyCoins] = monthlyPoint,
    };

    /// <summary>Rich-text icons by the store's currency.</summary>
    public static IReadOnlyDictionary<StoreCurrency, string> CurrencyTypeToRichTextIconMap { get; } = new Dictionary<StoreCurrency, string>
    {
        [StoreCurrency.Coins] = coinSpriteRichText,
        [StoreCurrency.Tokens] = tokenSpriteRichText,
        [StoreCurrency.SeasonCoupons] = seasonalCouponSpriteRichText,
        [StoreCurrency.PlayBlackOrRed] = blackOrRed,
        [StoreCurrency.ScratchTicketHigh] = scratchTicketHigh,
        [StoreCurrency.ScratchTicketMedium] = scratchTicketMedium,
        [StoreCurrency.ScratchTicketLow] = scratchTicketLow,
        [StoreCurrency.MonthlyCoins] = monthlyCoins,
    };

    /// <summary>The currency of each virtual good.</summary>
    public static IReadOnlyDictionary<string, CurrencyType> VgCurrencyTypeMap { get; } = new Dictionary<string, CurrencyType>
    {
        ["PlayBlackOrRed"] = CurrencyType.PlayBlackOrRed,
        ["ScratchTicketHigh"] = CurrencyType.ScratchTicketHigh,
        ["ScratchTicketMedium"] = CurrencyType.ScratchTicketMedium,
        ["ScratchTicketLow"] = CurrencyType.ScratchTicketLow,
        ["ingredient_"] = CurrencyType.Ingredients,
        ["missing_ingredient"] = CurrencyType.Ingredients,
        ["race_ingredient"] = CurrencyType.Ingredients,
        ["random_ingredient"] = CurrencyType.Ingredients,
        ["random_ingredient_floor"] = CurrencyType.Ingredients,
    };

    /// <summary>Rich-text icons by virtual good.</summary>
    public static IReadOnlyDictionary<string, string> VgIconMap { get; } =
        VgCurrencyTypeMap.ToDictionary(good => good.Key, good => CurrencyTypeIconMap[good.Value]);

    /// <summary>The feature to which the events of a match belong.</summary>
    public static Feature MatchToFeatureMap(MatchType matchType) => matchType switch
    {
        MatchType.SUPERV2 => Feature.SuperTable,
        MatchType.CLUB_WAR => ServiceLocator.TowerClubWarDataGetter.IsShadowWarEnabled ? Feature.ShadowWar : Feature.ClubWar,
        MatchType.TOURNAMENT => Feature.Tournament,
        MatchType.CLUB_CHALLENGE => Feature.ClubChallenge,
        _ => Feature.None,
    };
}
