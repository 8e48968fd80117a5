using Harbinet.Foundation;

namespace Harbinet.Support;

/// <summary>When the older prompt has shown on this device, and what came of it.</summary>
public sealed class RateUsSerializedData
{
    const string Format = "yyyy-MM-dd'T'HH:mm:ss.fff'Z'";

    static readonly string Key = Preferences.Everywhere("Zivazo.RateUs.RateUsSerializedData.Instance");

    /// <summary>For whoever joined before the days came from the server.</summary>
    static readonly int[] nextShowDays = [1, 3, 5, 5, 7, 10];

    [Stored] int numberOfTimesShown;
    [Stored] string lastShown = "";
    [Stored] int lastRating;

    /// <summary>0 until a good one was given.</summary>
    public int LastRating { get => lastRating; set => lastRating = value; }

    /// <summary>The day on which the player joined until it has shown.</summary>
    public DateTime LastShown =>
        lastShown == "" ? ServiceLocator.RuzuraDeze?.JoinDate ?? DateTime.MinValue : DateTimeUtils.ParseStringToDate(lastShown, Format);

    static RateUsConfig? RateUsPopupConfig => ServiceLocator.MainConfig.rateUsConfig;

    public static RateUsSerializedData Load() => StoredRecord.Read<RateUsSerializedData>(Key) ?? new();

    public bool IsEnabled() =>
        RateUsPopupConfig is not { } config || (config.enabled && config.TargetPlatforms.Contains(Application.Platform));

    /// <returns>For how many days the next showing waits.</returns>
    public int GetNextDay(bool isNewUser)
    {
        var days = isNewUser && RateUsPopupConfig is { showDays: [_, ..] configured } ? configured : nextShowDays;
        return days[Math.Min(numberOfTimesShown, days.Length - 1)];
    }

    public void SaveShown()
    {
        numberOfTimesShown++;
        lastShown = DateTimeUtils.ConvertDateToString(ServiceLocator.NowProvider.UtcNow, Format);
        StoredRecord.Write(Key, this);
    }
}
