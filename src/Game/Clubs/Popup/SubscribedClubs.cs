namespace Harbinet.Club;

/// <summary>The clubs that the players of this device have asked, kept as long as a request lasts.</summary>
public sealed class SerializedSubscribedClubs
{
    public int purgeDays;
    public List<SerializedSubscribedClub> clubList = [];
}

public sealed class SerializedSubscribedClub
{
    public string userId = "", clubId = "";
    public FileTime date = new();

    /// <summary>In universal time, counted in tenths of a microsecond since 1601.</summary>
    public sealed class FileTime
    {
        public long value;
    }
}

static class SubscribedClubs
{
    static readonly TimeSpan Lasting = TimeSpan.FromDays(2);

    static PersistentJson<SerializedSubscribedClubs?> Stored =>
        new(ChosenServer.PreferenceKey("[ClubPopupController]SubscribedClubs"), null);

    static DateTime Now => ServiceLocator.NowProvider.UtcNow;

    public static void Forget() => Stored.Reset();

    public static void Forget(string clubId) => Stored.Value = new() { clubList = Current().FindAll(entry => !IsOwn(entry, clubId)) };

    /// <summary>Whether the player still waits for the club's answer.</summary>
    public static bool Has(string clubId) => Current().Exists(entry => IsOwn(entry, clubId));

    public static void Add(string clubId) => Stored.Value = new()
    {
        clubList =
            [.. Current(), new() { clubId = clubId, userId = ServiceLocator.UserId ?? "", date = new() { value = Now.ToFileTimeUtc() } }],
    };

    static bool IsOwn(SerializedSubscribedClub entry, string clubId) => entry.clubId == clubId && entry.userId == ServiceLocator.UserId;

    static List<SerializedSubscribedClub> Current()
    {
        var oldest = (Now - Lasting).ToFileTimeUtc();
        return [.. (Stored.Value?.clubList ?? []).Where(entry => entry.date.value > oldest)];
    }
}
