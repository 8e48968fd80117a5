using System.Text.Json;
using Harbinet.DataModel.Implementation;
using Harbinet.Foundation;
using Harbinet.Sorvel.Clubs;
using static Harbinet.Sorvel.Clubs.ClubsConstants;

namespace Harbinet.Club;

/// <summary>What the server keeps of a club's news.</summary>
public sealed class NotificationContent
{
    public NotificationContentUser to = new(), from = new();
    public string clubId = "", clubName = "";
}

public sealed class NotificationContentUser
{
    public string role = "", userId = "";

    /// <summary>JSON under dotted keys.</summary>
    public string userdata = "";
}

/// <summary>Whom the news are from.</summary>
public sealed class NotificationData
{
    public int division, league;
    public string otherPlayerName = "", avatarId = "";
    public ExternalIds social = new();
}

// The news of clubs that wait for the player.
public sealed partial class ClubChatManager
{
    const int MostNotifications = 100, MostRequests = 10;

    TaskCompletionSource<List<ClubNotification>>? reloadingSource;

    /// <summary>Always the same list, which each load fills anew.</summary>
    public List<ClubNotification> Notifications { get; } = [];

    static ISorvelClient Client => Services.Get<ISorvelClient>();

    /// <summary>Whoever asks while a load is under way shares it.</summary>
    public async Task<List<ClubNotification>> LoadClubNotifications()
    {
        if (reloadingSource is { Task.IsCompleted: false } underWay)
            return await underWay.Task;
        var source = reloadingSource = new();
        List<ClubNotification> loaded = [];
        try
        {
            loaded = await LoadClubNotificationsInternal();
        }
        catch (Exception error)
        {
            ExceptionHandler.HandleException(error);
        }

        source.SetResult(loaded);
        return loaded;
    }

    /// <summary>Requests to join stay until they are answered.</summary>
    public void RemoveAllNotifications()
    {
        string[] ids = [.. Notifications.Select(static news => news.id)];
        Notifications.RemoveAll(static news => news.TypeEnum != ClubNotificationType.JOIN_REQUEST);
        Client.DeleteNotificationsAsync(ids).Forget();
        reloadEvent.RaiseEvent(ClubReloadEvent.Type.ClubNotification);
    }

    public async Task RemovePlayerNotifications()
    {
        string[] ids = [.. Notifications.Select(static news => news.id)];
        Notifications.Clear();
        await Client.DeleteNotificationsAsync(ids);
        reloadEvent.RaiseEvent(ClubReloadEvent.Type.ClubNotification);
    }

    public async Task RemoveClientNotification(string notificationId, Action? callback = null)
    {
        RemoveLocalNotificationById(notificationId);
        await Client.DeleteNotificationsAsync([notificationId]);
        callback?.Invoke();
        reloadEvent.RaiseEvent(ClubReloadEvent.Type.ClubNotification);
    }

    public void RemoveLocalNotificationById(string id)
    {
        if (Notifications.FindIndex(news => news.id == id) is >= 0 and var place)
            Notifications.RemoveAt(place);
    }

    public static NotificationData ParseNotificationUserData(string userData)
    {
        var known = RecordJson.ParseMap(userData);
        return new()
        {
            otherPlayerName = TextOf("acct.displayName"), avatarId = TextOf("user.avatarId"),
            division = NumberOf("user.division"), league = NumberOf("user.league"),
            social = TextOf("user.social") is var ids && !string.IsNullOrWhiteSpace(ids) ? RecordJson.Read<ExternalIds>(ids) : new(),
        };

        string TextOf(string key) => known.GetValueOrDefault(key) as string ?? "";

        int NumberOf(string key) =>
            known.GetValueOrDefault(key) is { } number ? Convert.ToInt32(number, System.Globalization.CultureInfo.InvariantCulture) : 0;
    }

    /// <summary>The server says "left" with the code of a promotion.</summary>
    public static ClubNotificationType GetNotificationTypeByCode(int code) => code switch
    {
        NotificationCodes.SHARE => ClubNotificationType.SHARE,
        NotificationCodes.JOIN_REQUEST => ClubNotificationType.JOIN_REQUEST,
        NotificationCodes.PROMOTE => ClubNotificationType.LEFT,
        NotificationCodes.CHANGE_OWNER => ClubNotificationType.OWNER,
        NotificationCodes.JOIN => ClubNotificationType.JOIN,
        _ => ClubNotificationType.UNKNOWN,
    };

    static ClubNotification Describe(
        string id, string clubId, string clubName, ClubNotificationType type, string from, NotificationData who) => new()
        {
            id = id, club_id = clubId, club_name = clubName, type = type.ToString(),
            otherplayer_id = from, otherplayer_name = who.otherPlayerName,
            division = who.division, league = who.league, avatarId = who.avatarId, social = who.social,
        };

    void OnNotificationReceived(ClubNotificationMessage message) => ReloadNotifications().Forget();

    async Task ReloadNotifications()
    {
        await LoadClubNotifications();
        reloadEvent.RaiseEvent(ClubReloadEvent.Type.ClubNotification);
    }

    async Task<List<ClubNotification>> LoadClubNotificationsInternal()
    {
        var kept = (await Client.ListNotificationsAsync(MostNotifications)).notifications;
        Log.Info($"[NOT] Notifications Listed: {kept.Length}");
        var mayAnswer = MyClubData is { } club && club.GetMemberRole(ServiceLocator.UserId ?? "") != ClubTitle.member;
        var (found, done) = (new List<ClubNotification>(), new List<string>());
        foreach (var news in kept)
        {
            var type = GetNotificationTypeByCode(news.code);
            if (news.code <= 0 || (type == ClubNotificationType.JOIN_REQUEST && !mayAnswer))
                done.Add(news.id);
            else if (type != ClubNotificationType.UNKNOWN)
            {
                // News that can't be read keep no others from being shown.
                try
                {
                    var content = RecordJson.Read<NotificationContent>(news.content);
                    found.Add(Describe(news.id, content.clubId, content.clubName, type, news.senderId,
                        ParseNotificationUserData(content.from.userdata)));
                }
                catch (JsonException error)
                {
                    Log.Exception(error, "Clubs' news");
                }
            }
        }

        Log.Info($"[NOT] Notifications Deleted: {done.Count}");
        if (done.Count > 0)
            Client.DeleteNotificationsAsync(done).Forget();
        if (mayAnswer)
            found.AddRange(await LoadRequests(MyClubData!));
        Notifications.Clear();
        Notifications.AddRange(found);
        return Notifications;
    }

    static async Task<List<ClubNotification>> LoadRequests(ZivazoClubData club)
    {
        try
        {
            return
            [
                .. (await ServiceLocator.Clubs.GetClubJoinRequestPending(club.id, MostRequests)).Select(request => Describe(
                    Guid.NewGuid().ToString(), club.id, club.name, ClubNotificationType.JOIN_REQUEST, request.userId,
                    ParseNotificationUserData(request.userData))),
            ];
        }
        catch (Exception error)
        {
            Log.Exception(error, "Requests to join the club");
            return [];
        }
    }
}
