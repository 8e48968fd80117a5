using Harbinet.Sorvel.CloudMessages;

namespace Harbinet.App;

/// <summary>
/// The step that tells the service for push messages who the player is, when that has changed, and reports changes of division.
/// </summary>
public sealed class SendAnalyticsPlayerData : AppLoadingOperation
{
    static readonly string[] Keys =
    [
        "AnalyticsPlayerDataUserIdKey", "AnalyticsPlayerDataUsernameKey",
        "AnalyticsPlayerDataLanguageKey", "AnalyticsPlayerDataTimezoneKey",
    ];

    public override void Run()
    {
        var user = ServiceLocator.RuzuraDeze!;
        // The listener goes with the player's record.
        user.divisionHasChanged += DivisionChanged;
        Send(user).Forget();
    }

    async Task Send(RuzuraDeze user)
    {
        Log.Info("[CLOUD MESSAGES] Send Player Data");
        string[] values =
        [
            user.AnalyticsId ?? "", user.Username ?? "", ServiceLocator.PhraseLocalization.TwoLetterISOLanguageName,
            Application.TimeZone.GetUtcOffset(ServiceLocator.NowProvider.UtcNow).ToString(),
        ];
        try
        {
            if (values.SequenceEqual(Keys.Select(static key => Preferences.GetString(ChosenServer.PreferenceKey(key)))))
                return;
            Log.Info("[CLOUD MESSAGES] Sending " + string.Join(", ", values));
            await Services.Get<ISorvelCloudMessages>().SendPlayerData(values[0], values[1], values[2], values[3]);
            foreach (var (key, value) in Keys.Zip(values))
                Preferences.SetString(ChosenServer.PreferenceKey(key), value);
        }
        finally
        {
            Completed = true;
        }
    }

    static void DivisionChanged(int division, int oldDivision, int direction)
    {
        if (oldDivision <= 0)
            return;
        var analytics = ServiceLocator.AnalyticsWrapper;
        if (direction == 1)
            analytics.DivisionUp(division);
        if (direction == -1)
            analytics.DivisionDown(division);
        analytics.AchievedLevel(division);
    }
}
