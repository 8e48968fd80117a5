using Harbinet.DataModel.Implementation;
using Harbinet.Economy;
using Harbinet.Events;
using Harbinet.Foundation;
using Harbinet.FTUE;
using Harbinet.Players;
using Harbinet.Zivazo.Core.DataModel;
using static Zivazo.SocialNetwork;

namespace Zivazo;

/// <summary>
/// A player of the game: the signed-in one, or another one's profile. The signed-in player is one object for the whole run,
/// into which the server's changes are read, so a reference to it never goes stale.
/// </summary>
public sealed partial class RuzuraDeze : User<ZivazoTimedStatistics, ZivazoAchievements, PushLinks>
{
    const string HourFormat = "yyyy-MM-dd HH:mm:ss";

    /// <summary>What a rank reads as until it is known.</summary>
    const int Unknown = -1;

    // A read writes these; the properties keep the values from before it until the changes have been told.
    [Stored] int division;
    [Stored] int league;
    [Stored] int tableUnlockPoints;
    [Stored] long userDataSeasonalCoupons;
    (int Division, int Grade, int UnlockPoints, long Coupons) known = (Unknown, Unknown, Unknown, Unknown);

    [Stored] List<string> virtualGoods = [];
    [Stored] string lastChest = "";
    [Stored] string vipDate = "";
    [Stored] int pnFromFriends;

    /// <param name="direction">1 for up, -1 for down.</param>
    public delegate void DivisionChanged(int division, int oldDivision, int direction);

    public delegate void TbleUnlockPointsChanged();

    public event DivisionChanged? divisionHasChanged;
    public event DivisionChanged? gradeHasChanged;
    public event TbleUnlockPointsChanged? tableUnlockPointHasChanged;

    /// <summary>After every read, whatever it changed.</summary>
    public event EventHandler<ValueChangedEventArgs<RuzuraDeze?>>? OnUserDeserialized;

    [Stored("avatarURL")] public string? AvatarURL { get; private set; }

    /// <summary>The player's id on the former backend.</summary>
    [Stored("gamaserinId")] public string? GamaserinId { get; private set; }
    [Stored("tokens")] public long Tokens { get; set; }
    [Stored("monthlyPassEndDate")] public string? MonthlyPassEndDate { get; set; }
    [Stored("extraMonthlyPassEndDate")] public string? ExtraMonthlyPassEndDate { get; set; }
    [Stored("avatarId")] public string? AvatarId { get; set; }
    [Stored("nFreeChest")] public SerializationPrize[] FreeChest { get; private set; } = [];
    [Stored("nDailyMatchesChest")] public SerializationPrize[] DailyMatchesChest { get; private set; } = [];
    [Stored("noAdsDate")] string? NoAdsDate { get; set; }
    [Stored("playedMatch")] public int PlayedMatch { get; set; }
    [Stored("maxDivision")] int MaxDivision { get; set; }
    [Stored("shortEventWinStreak")] public int CoinsEventWinStreak { get; set; }
    [Stored("club")] public Club MyClub { get; set; }
    [Stored("safe")] public Safe MySafe { get; private set; }
    [Stored("banquet")] Banquet MyBanquet { get; set; }
    [Stored("monthlyCoins")] public long MonthlyCoins { get; set; }
    [Stored("progression")] public FTUEProgression[]? Progression { get; set; }
    [Stored("bankrupt")] public Bankrupt? MyBankruptHelper { get; set; }
    [Stored("missions")] public UserMissionData? Missions { get; private set; }
    [Stored("hbId")] public string? HBID { get; private set; }
    [Stored("lastCWLBRedeemed")] public string? LastCWLBRedeemed { get; private set; }

    public int Division { get => known.Division; set => known.Division = division = value; }
    public int Grade { get => known.Grade; set => known.Grade = league = value; }
    public int TableUnlockPoints { get => known.UnlockPoints; set => known.UnlockPoints = tableUnlockPoints = value; }
    public long UserDataSeasonalCoupons { get => known.Coupons; set => known.Coupons = userDataSeasonalCoupons = value; }

    /// <summary>A copy, both ways.</summary>
    public List<string> VirtualGoods { get => [.. virtualGoods]; set => virtualGoods = [.. value]; }

    public DateTime ParsedMonthlyPassEndDate => ParseStringToDate(MonthlyPassEndDate);
    public DateTime NoAdsExpireDate => ParseStringToDate(NoAdsDate);
    public DateTime VipExpireDate { get => ParseStringToDate(vipDate); set => vipDate = ConvertDateToString(value, DayFormat); }
    public DateTime LastChest
    {
        get => ParseStringToDateHour(lastChest, HourFormat);
        set => lastChest = ConvertDateToString(value, HourFormat);
    }

    /// <summary>Whether friends may cause push notifications.</summary>
    public bool PNFromFriends { get => pnFromFriends != 0; set => pnFromFriends = value ? 1 : 0; }

    public List<string> OwnedAvatars { get; set; } = [];

    /// <summary>The player's place in the horse race; begins with the date of the race's week.</summary>
    public string? HorseRaceSlot { get; set; }

    public string AnalyticsId => string.IsNullOrWhiteSpace(GamaserinId) ? UserId : GamaserinId;
    public bool IsVip => VipExpireDate > NowProvider.UtcNow;
    public bool IsInClub => !string.IsNullOrEmpty(MyClub.id);
    public bool IsHB => !string.IsNullOrEmpty(HBID);

    /// <summary>Nobody whom the server knows: a computer player, or a name without an account.</summary>
    public bool IsGuest => UserId.Length == 0 || UserId.StartsWith(PlayerNames.GuestMarker, StringComparison.Ordinal) || IsComputer;

    public bool IsComputer => UserId.StartsWith("bot-", StringComparison.Ordinal);

    public SocialNetwork? SocialNetwork => LinkedNetwork?.Network;
    public string? SocialNetworkId => LinkedNetwork?.Id;

    static INowProvider NowProvider => ServiceLocator.NowProvider;

    SocialNetworkId? LinkedNetwork => SocialNetworks is not { } ids ? null
        : ExternalIdsExtension.Link(Facebook, ids.FB) ?? ExternalIdsExtension.Link(FacebookLimited, ids.FBL)
        ?? ExternalIdsExtension.Link(GooglePlus, ids.GP) ?? ExternalIdsExtension.Link(SignInWithApple, ids.AP);

    public void ClubUpdate(string? id, string? name) => MyClub = new() { id = id, name = name };

    /// <summary>Whether the banquet of the player's own club doubles prizes in that week.</summary>
    public bool X2(string currentWeek) =>
        MyBanquet is { x2: true, week.Length: > 0 } banquet && banquet.week == currentWeek && IsInClub && banquet.clubId == MyClub.id;

    /// <summary>A counter by the names of its properties, for example "Total" and "MatchesWon"; -1 when there is none.</summary>
    public float GetStatByID(string? statTime, string? statName)
    {
        if (string.IsNullOrEmpty(statTime) || string.IsNullOrEmpty(statName))
        {
            Log.Error($"The passed statistics IDs '{statTime}-{statName}' must not be empty");
            return -1;
        }

        if (typeof(ZivazoTimedStatistics).GetProperty(statTime)?.GetValue(Statistics) is ZivazoStatistics period
            && typeof(ZivazoStatistics).GetProperty(statName) is { } counter)
            return Convert.ToSingle(counter.GetValue(period));
        Log.Error($"something went terribly wrong: there is no statistic {statTime}.{statName}");
        Log.Warning($"Chiamato GetStatByID con statTime {statTime} e statName {statName}. Risultato -1");
        return -1;
    }

    public override void OnAfterRead()
    {
        var before = known;
        known = (division, league, tableUnlockPoints, userDataSeasonalCoupons);
        TellChange("division", divisionHasChanged, Division, before.Division);
        TellChange("grade", gradeHasChanged, Grade, before.Grade);
        if (Grade != before.Grade && before.Grade != Unknown)
            ReloadOffers();
        if (TableUnlockPoints != before.UnlockPoints)
        {
            tableUnlockPointHasChanged?.Invoke();
            ReportUnlockedTables(before.UnlockPoints);
        }

        base.OnAfterRead();
        OnUserDeserialized?.Invoke(this, new(null, this));
    }

    static void TellChange(string rank, DivisionChanged? handlers, int now, int before)
    {
        if (now == before)
            return;
        handlers?.Invoke(now, before, now > before ? 1 : -1);
        Log.Info($"[RuzuraDeze] {rank} changed from {before} to {now}");
    }
}
