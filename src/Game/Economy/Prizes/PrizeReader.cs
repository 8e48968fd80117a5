/*
 * Turns a reward id and its amount into a Prize, or into null when it can't be shown. Read picks a
 * branch by the first piece of the id, and the branch reads the later pieces, asks the game's
 * services for a picture and ends in Shown, which fills in whatever the branch left open.
 * PrizeContainer.ToPrize creates one reader for each prize and has by then refused empty ids and
 * amounts below 1, so the branches don't check for them again.
 */
using System.Globalization;
using Harbinet.NewHome.RedeemChestPanel;
using Harbinet.Players;
using Duration = Harbinet.Sorvel.Duration;
using StoreCurrency = Harbinet.Store.Backend.CurrencyType;

namespace Harbinet.Economy;

/// <summary>Works out how one prize id is shown: "family.element", perhaps with more pieces.</summary>
sealed class PrizeReader(string id, long amount, IReadOnlyDictionary<string, object?>? properties)
{
    /// <summary>
    /// Currencies that need no more than a kind and a scale. One that StoreCurrency knows but that
    /// has neither an entry here nor an arm of its own in Currency is reported as undefined. A new
    /// entry also needs an icon in ClientPrizeIcons, since no picture is passed for these.
    /// </summary>
    static readonly Dictionary<StoreCurrency, (RedeemableType Type, float Scale)> PlainCurrencies = new()
    {
        [StoreCurrency.Coins] = (RedeemableType.Coins, 1),
        [StoreCurrency.Tokens] = (RedeemableType.Tokens, 1),
        [StoreCurrency.SeasonCoupons] = (RedeemableType.SeasonCoupons, 0.8f),
        [StoreCurrency.ScratchTicketLow] = (RedeemableType.ScratchTicketLow, 0.9f),
        [StoreCurrency.ScratchTicketMedium] = (RedeemableType.ScratchTicketMedium, 0.9f),
        [StoreCurrency.ScratchTicketHigh] = (RedeemableType.ScratchTicketHigh, 0.9f),
        [StoreCurrency.PlayBlackOrRed] = (RedeemableType.PlayBlackOrRed, 1),
        [StoreCurrency.PassPoint] = (RedeemableType.PassPoint, 1),
        [StoreCurrency.MonthlyCoins] = (RedeemableType.MonthlyCoins, 1),
        [StoreCurrency.PlinkoPlay] = (RedeemableType.PlinkoPlay, 1),
        [StoreCurrency.PlinkoExp] = (RedeemableType.PlinkoExp, 1),
        [StoreCurrency.RvSkipTicket] = (RedeemableType.ExpressTicket, 1),
        [StoreCurrency.ClubWarSword] = (RedeemableType.ClubWarSword, 1),
    };

    /// <summary>
    /// Split returns at least one piece, so the first and the last can be read without a check;
    /// Element and Detail turn a missing piece into an empty string.
    /// </summary>
    readonly string[] pieces = id.Split('.');

    string Element => pieces.ElementAtOrDefault(1) ?? "";

    string Detail => pieces.ElementAtOrDefault(2) ?? "";

    /// <summary>
    /// An unknown family is reported through Undefined, whereas an unknown currency or item name is
    /// dropped silently by the null arms further down.
    /// </summary>
    public Prize? Read() => pieces[0].ToEnum<FamilyType>(ignoreCase: true) switch
    {
        FamilyType.Currency => Currency(),
        FamilyType.Items => Item(),
        FamilyType.Collectibles => Sticker(),
        FamilyType.RandomCollectible =>
            Shown(RedeemableType.Collectibles, 0.4f, ServiceLocator.CollectiblesDataGetter.GetCollectibleRandom()),
        FamilyType.Avatar => Avatar(),
        FamilyType.Emoji => Emoji(),
        FamilyType.NoAds => NoAds(),
        FamilyType.RandomIngredient => Shown(RedeemableType.Ingredient, 0.4f, ServiceLocator.ClientCurrencyIcons.GetSprite("ingredients")),
        FamilyType.RaceIngredient => Shown(RedeemableType.Ingredient, 0.4f, IconOf(RedeemableType.RaceIngredient)),
        FamilyType.HorseRace => HorseRace(),
        FamilyType.League => Shown(RedeemableType.LeaguePoint, 0.4f),
        FamilyType.CoinsFever => Shown(
            RedeemableType.CoinsFeverExtension, 1.2f, shownId: PrizeContainer.CoinsFeverExtensionShortCode,
            text: _ => Hours(Duration.Parse(Detail))),
        FamilyType.TableUnlock => Shown(RedeemableType.TableUnlock, 1.5f, ServiceLocator.TableUnlockIcons.GetSprite(id), count: 0),
        var family => Undefined($"FamilyType: {family}"),
    };

    Prize? Currency()
    {
        // The server counts "passPoints"; the enumeration names one of them.
        var currency = id.Equals(Consts.CurrencyMonthlyPoint, StringComparison.OrdinalIgnoreCase)
            ? StoreCurrency.PassPoint
            : Element.ToEnum<StoreCurrency>(ignoreCase: true);
        // The shown id is the bare Element, so passPoints keeps the server's spelling although its
        // kind is PassPoint. An ingredient without a picture is left out instead of being shown
        // blank.
        return currency switch
        {
            null => null,
            StoreCurrency.Ingredient => IngredientPicture(Detail) is { } picture
                ? Shown(RedeemableType.Ingredient, 0.5f, picture, text: count => count.ToString(CultureInfo.InvariantCulture))
                : null,
            StoreCurrency.DoubleMatchCoins => CoinsBooster(),
            { } plain when PlainCurrencies.TryGetValue(plain, out var look) => Shown(look.Type, look.Scale, shownId: Element),
            _ => Undefined($"CurrencyType: {Element}"),
        };
    }

    /// <summary>
    /// The multiplier becomes part of the shown id, so boosters of different strength stay
    /// distinguishable: 3 gives "coins_boosterx3".
    /// </summary>
    Prize? CoinsBooster()
    {
        // Going through text accepts a number and a string alike. A missing value, or one such as
        // 2.5 that isn't a whole number, counts as 2; a given 1 is below 2 and yields no prize.
        var written = Convert.ToString(properties?.GetValueOrDefault("multiplier"), CultureInfo.InvariantCulture);
        var multiplier = int.TryParse(written, CultureInfo.InvariantCulture, out var given) ? given : 2;
        return multiplier < 2 ? null : Shown(
            RedeemableType.DoubleMatchCoins, 0.7f, shownId: $"{PrizeContainer.CoinsBoosterShortCode}x{multiplier}",
            text: count => $"{count} {Title("coin_booster_prize")}");
    }

    /// <summary>
    /// For HayBooster the amount is a length of time, not a count: Amount is set to 0 and the text
    /// is made from the raw amount.
    /// </summary>
    Prize? Item() => Element.ToEnum<ItemType>(ignoreCase: true) switch
    {
        null => null,
        ItemType.Medals => Medal(),
        ItemType.HorseRaceIngredient => Shown(RedeemableType.HorseRaceSpecialIngredient, 1),
        ItemType.HayBooster =>
            Shown(RedeemableType.HorseRaceSpecialIngredientBooster, 1, count: 0, text: _ => amount.ParseDurationFromAmount()),
        _ => Undefined($"ItemType: {Element}"),
    };

    /// <summary>
    /// Here the whole id is split at underscores instead of points: the second part names the
    /// metal, the third the season, and further parts are ignored. An unknown name or a missing
    /// small picture gives no prize. The amount shown is 1, whatever the server sent.
    /// </summary>
    Prize? Medal() =>
        id.Split('_') is [_, var metal, var time, ..]
        && metal.ToEnum<MedalMaterialType>(ignoreCase: true) is { } material && time.ToEnum<Season>(ignoreCase: true) is { } season
        && ServiceLocator.MedalsBundleConfig[season]?[material]?[MedalType.Small] is { } picture
            ? Shown(RedeemableType.Medals, 0.5f, picture, count: 1, text: _ => Title($"medal_{material}2".ToLowerInvariant()))
            : null;

    /// <summary>"collectibles.special.fox.fox-ace".</summary>
    Prize? Sticker() => pieces is [_, _, var album, var sticker]
        ? Shown(RedeemableType.Collectibles, 0.4f, ServiceLocator.CollectiblesDataGetter.GetCollectibleSprite(album, sticker))
        : Undefined($"Sticker: {id}");

    /// <summary>
    /// The last piece is the portrait's name; an empty or unknown one gives no prize.
    /// </summary>
    Prize? Avatar()
    {
        var portraits = ServiceLocator.AvatarsBundleConfig;
        if (pieces[^1] is not { Length: > 0 } name || portraits[name] is not { } picture)
            return null;
        return Shown(
            RedeemableType.Avatar, 0.7f, portraits.InRing(picture), count: 1, text: _ => portraits.TitleOf(picture).FirstCharToUpper());
    }

    /// <summary>One that the player has already is no prize.</summary>
    Prize? Emoji()
    {
        // The checks run from left to right, so ownership and template are asked only for a number
        // that the configuration knows.
        var emoji = ServiceLocator.EmojiManager;
        return int.TryParse(pieces[^1], out var number) && emoji.EmojiConfigs.FindById(number) is { } config
            && !emoji.CheckEmojiOwned(config.Id) && emoji.GetStaticEmojiTemplate(config.Id)?.picture is { } picture
                ? Shown(RedeemableType.Emoji, 0.6f, picture, count: 1, text: _ => Title("main_bundle_emoji"))
                : null;
    }

    Prize? NoAds()
    {
        // The amount multiplies the days in the id: 3 days with an amount of 2 show as 6. A total
        // below 1 gives no prize.
        var days = Duration.Parse(Element).Days * amount;
        return days < 1 ? null : Shown(
            RedeemableType.NoAds, 0.8f, shownId: PrizeContainer.NoAdsShortCode, count: days,
            text: count => $"{count} {"days".GetLocalization().ToLowerInvariant()} {Title("redeem_no_ads")}");
    }

    /// <summary>
    /// These names are compared with exact case, unlike the enumeration names elsewhere. For the
    /// donation magnet the amount means minutes, so 90 reads as 1.5 hours.
    /// </summary>
    Prize? HorseRace()
    {
        if (Element == "tableAutoDonationEndDate")
            return Shown(RedeemableType.DonationMagnet, 0.8f, text: minutes => Hours(TimeSpan.FromMinutes(minutes)));
        if (Element != "donation")
            return Undefined($"ItemType: {Element}");
        // While the race's ingredient is unknown, the null picture makes Shown use the general
        // donation icon.
        var ingredient = ServiceLocator.RaceManager.KnownIngredient;
        return Shown(RedeemableType.HorseRaceIngredientDonation, 0.5f,
            ingredient == "" ? null : ServiceLocator.FoodPalaceManager.GetIngredientSprite(ingredient));
    }

    /// <summary>
    /// Null means "use the default": the full id, the server's amount, the kind's fixed icon. A
    /// count of 0 isn't null and is kept. Without a text, Prize.Text formats the amount as a plain
    /// number.
    /// </summary>
    Prize Shown(
        RedeemableType type, float scale, Sprite? picture = null, string? shownId = null, long? count = null,
        Func<long, string>? text = null) =>
        new(shownId ?? id)
        {
            RedeemableType = type,
            Amount = count ?? amount,
            Sprite = picture ?? IconOf(type),
            Scale = scale,
            QuantityDescription = text
        };

    static Sprite? IconOf(RedeemableType type) => ServiceLocator.ClientPrizeIcons.GetSprite(type);

    static Sprite? IngredientPicture(string? name) => ServiceLocator.FoodPalaceManager.Ingredients.GetSprite(name);

    static string Title(string key) => key.GetLocalization().FirstCharToUpper();

    static string Hours(TimeSpan time)
    {
        // The singular is chosen after rounding, so 61 minutes become 1 and read "hour", while 90
        // minutes give 1.5 and the plural.
        var hours = Math.Round(time.TotalHours, 1);
        return $"{hours} {(hours == 1 ? "hour" : "hours").GetLocalization()}";
    }

    /// <summary>
    /// Returning null after the report lets PrizeContainer.Prizes leave out this one entry and
    /// still show the others.
    /// </summary>
    static Prize? Undefined(string what)
    {
        ExceptionHandler.HandleException(new ArgumentException($"{what}, not defined in redeem!"));
        return null;
    }
}
