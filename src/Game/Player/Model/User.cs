using System.ComponentModel;
using System.Globalization;
using Harbinet.Foundation;

namespace Harbinet.DataModel.Implementation;

/// <summary>
/// What every account has, whatever the game. It is read from JSON, whole or in part: a read replaces the members whose keys
/// it carries and leaves the others.
/// </summary>
public class User<TStatistics, TAchievements, TPushLinks>
    : IUser<TStatistics, TAchievements, TPushLinks>, ISetUserId, ISetOnlineStatus, IAfterRead, INotifyPropertyChanged
    where TStatistics : class, new()
    where TAchievements : class, new()
    where TPushLinks : class, new()
{
    protected const string DayFormat = "yyyy-MM-dd";

    /// <summary>What a date that was never set reads as.</summary>
    public static readonly DateTime DEFAULT_DATE = new(2000, 1, 1);

    [Stored] string lOpen = "";
    [Stored] string bd = "";
    [Stored] string joinD = "";
    [Stored] List<StringDelta> friD = [];
    [Stored] List<StringDelta> ignoreSFD = [];

    /// <summary>Nobody raises it for the setters: whoever wants observers told calls <see cref="OnPropertyChanged"/>.</summary>
    public event PropertyChangedEventHandler? PropertyChanged;

    [Stored("id")] public string UserId { get => field ?? ""; set; }
    [Stored("name")] public string Username { get => field ?? ""; set; }
    [Stored("isFirstLogin")] public bool IsFirstLogin { get; set; }
    [Stored("social")] public ExternalIds? SocialNetworks { get; set; }
    [Stored("exp")] public long Experience { get; set; }
    [Stored("xpRange")] public IntRange ExperienceRange { get; set; }
    [Stored("lvl")] public int Level { get; set; }
    [Stored("vipPoints")] public int VipPoints { get; set; }
    [Stored("skill")] public int Skill { get; set; }
    [Stored("coins")] public long Coins { get; set; }
    [Stored("mSpent")] public float MoneySpent { get; set; }
    [Stored("co")] public string? Country { get; set; }
    [Stored("lang")] public string? Language { get; set; }
    [Stored("gen")] public string? Gender { get; set; }
    [Stored("lVer")] public string? LastOpenVersion { get; set; }
    [Stored("joinVer")] public string? JoinVersion { get; set; }
    [Stored("ch")] public string? AcquisitionChannel { get; set; }
    [Stored("chCa")] public string? AcquisitionCampaign { get; set; }
    [Stored("oCnt")] public int OpenCount { get; set; }
    [Stored("clust")] public int ClusterId { get; set; }
    [Stored("email")] public string? Email { get; set; }
    [Stored("chatM")] public bool ChatMute { get; set; }
    [Stored("achi")] public TAchievements Achievements { get => field ??= new(); private set; }
    [Stored("friC")] public int FriendCount { get; set; }

    /// <summary>The user ids of the friends.</summary>
    [Stored("fri")] public List<string> Friends { get => field ??= []; private set; }
    [Stored("bUsersD")] List<StringDelta>? BlockedUsersDeltas { get; set; }
    [Stored("ignoreSF")] public List<string> IgnoredSocialFriends { get => field ??= []; private set; }
    [Stored("pDis")] public bool PushDisabled { get; set; }
    [Stored("pLinks")] public TPushLinks PushLinks { get => field ??= new(); private set; }
    [Stored("stat")] public TStatistics Statistics { get => field ??= new(); set; }

    /// <summary>
    /// One of those who make the game. The account alone says so: a build from source is what players run, too.
    /// </summary>
    [Stored("isDev")] public bool IsDeveloper { get; set; }

    public string? OnlineStatus { get; set; }

    public DateTime LastOpen { get => ParseStringToDate(lOpen); set => lOpen = ConvertDateToString(value, DayFormat); }
    public DateTime Birthday { get => ParseStringToDate(bd); set => bd = ConvertDateToString(value, DayFormat); }
    public DateTime JoinDate { get => ParseStringToDate(joinD); set => joinD = ConvertDateToString(value, DayFormat); }

    /// <summary>
    /// A text with a zone gives the time in UTC. An empty one gives <see cref="DEFAULT_DATE"/>, an unreadable one the minimum date.
    /// </summary>
    public static DateTime ParseStringToDate(string? text) =>
        string.IsNullOrWhiteSpace(text) ? DEFAULT_DATE : Parse(text, ["O", DayFormat]);

    public static DateTime ParseStringToDateHour(string? text, string format) => Parse(text, [format]);

    /// <summary>In the calendar that the readers above expect, whichever the device uses.</summary>
    public static string ConvertDateToString(DateTime date, string format) => date.ToString(format, CultureInfo.InvariantCulture);

    /// <summary>Applies the deltas in their order and empties their list.</summary>
    public static void ApplyDelta(List<string>? list, List<StringDelta>? deltas)
    {
        if (list is null || deltas is null)
            return;
        foreach (var delta in deltas)
        {
            if (delta.operation == "add")
                list.Add(delta.value);
            else if (delta.operation == "remove")
                list.Remove(delta.value);
        }

        deltas.Clear();
    }

    public void OnPropertyChanged(PropertyChangedEventArgs change) => PropertyChanged?.Invoke(this, change);

    public virtual void OnAfterRead()
    {
        ApplyDelta(Friends, friD);
        ApplyDelta(IgnoredSocialFriends, ignoreSFD);
    }

    public override string ToString() => $"[{GetType().Name}: {RecordJson.Write(this)}]";

    static DateTime Parse(string? text, string[] formats) =>
        DateTime.TryParseExact(text, formats, CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal, out var date)
        || DateTime.TryParse(text, CultureInfo.CurrentCulture, DateTimeStyles.AdjustToUniversal, out date)
            ? date
            : DateTime.MinValue;
}
