namespace Zivazo;

/// <summary>Which popup comes first when several are due.</summary>
public static class AuthorityPriority
{
    public const int ClubWarRedeem = 1000;
    public const int NewBadgesPopup = 300;
    public const int AccessFlow = 250;
    public const int MatchRejoin = 201;
    public const int Migration = 200;
    public const int DeepLink = 140;
    public const int HelpSystem = 130;
    public const int NextLeague = 120;
    public const int MonthlyTableTutorial = 120;
    public const int ChampionshipTutorial = 119;
    public const int ChampionshipConcluded = 118;
    public const int NewTablesUI = 115;
    public const int ConnectWithSocial = 110;
    public const int MonthlyPassMonthOver = 105;
    public const int DeepLinkCampaign = 100;
    public const int AfterMatch = 100;
    public const int CouponTutorial = 90;
    public const int ClubWarFox = 75;
    public const int SeasonEnding = 65;
    public const int CouponFactoryConcluded = 60;
    public const int RatingAfterMatch = 60;
    public const int ViralUser = 50;
    public const int NewsPopup = 45;
    public const int LeftoverSpins = 30;
    public const int Info = 30;
    public const int CoinsFeverEventStarted = 27;
    public const int NewSpecialEventStarted = 25;
    public const int NewMiniGame = 20;
    public const int FireExtension = 20;
    public const int ShortEventEnd = 10;

    // What is more use to us than to the player comes last.
    public const int RateUs = 8;
    public const int CoinsFeverSpecialOffer = 6;
    public const int AssetBundleSpecialOffer = 5;
    public const int Default = 0;
}
