using Harbinet.Players;

namespace Zivazo;

public sealed partial class UserManager
{
    const int MostFound = 50;

    static readonly TimeSpan ProfileLifetime = TimeSpan.FromHours(1);

    readonly Dictionary<string, UserProfileCachedItem> cachedUserProfiles = [];

    public void GetUserProfile(string userId, Action<RuzuraDeze>? callback, Action<Exception>? errorCallback = null)
    {
        Exception? failure = null;
        GetUsersProfiles([userId], Deliver, error => failure = error);

        void Deliver(List<RuzuraDeze> found)
        {
            if (found is [var user, ..])
            {
                callback?.Invoke(user);
                return;
            }

            // A failed call has been reported by the call itself.
            if (failure is null)
                ExceptionHandler.HandleException(failure = new KeyNotFoundException("User not found."));
            errorCallback?.Invoke(failure);
        }
    }

    public void GetUsersProfiles(List<string> userIds, Action<List<RuzuraDeze>>? callback, Action<Exception>? errorCallback = null) =>
        GatherProfiles(userIds, callback, errorCallback).Forget();

    public void FindPlayers(string query, Action<List<RuzuraDeze>>? callback, Action? finallyCallback = null) => Attempt(
        async () =>
        {
            var answer = await ServerEventHandler.CallEventAsync<SearchPlayerRequest, SearchPlayerResponse>(
                new() { searchTerm = query, limit = MostFound });
            callback?.Invoke([.. answer.userIds.Where(found => found.userId != CurrentUser.UserId).Select(ProfileOf)]);
        },
        finallyCallback).Forget();

    async Task GatherProfiles(List<string> userIds, Action<List<RuzuraDeze>>? callback, Action<Exception>? errorCallback)
    {
        // In universal time: the local clock jumps by an hour twice a year.
        var now = ServiceLocator.NowProvider.UtcNow;
        foreach (var (id, item) in cachedUserProfiles)
            if (now - item.cachedTime > ProfileLifetime)
                cachedUserProfiles.Remove(id);

        List<RuzuraDeze> found = [.. userIds.Where(cachedUserProfiles.ContainsKey).Select(id => cachedUserProfiles[id].ruzuraDeze)];
        userIds.RemoveAll(cachedUserProfiles.ContainsKey);
        try
        {
            if (userIds.Count > 0)
                found.AddRange(await FetchProfiles(userIds));
        }
        catch (Exception error)
        {
            errorCallback?.Invoke(error);
        }

        callback?.Invoke(found);
    }

    async Task<List<RuzuraDeze>> FetchProfiles(List<string> userIds)
    {
        var answer = await ServerEventHandler.CallEventAsync<GetUserProfilesEventDataInput, GetUserProfilesEventDataOutput>(
            new() { userIds = userIds, withExtraData = true }, showBlackOverlay: false);
        var profiles = answer.users.ConvertAll(ProfileOf);
        foreach (var profile in profiles)
            cachedUserProfiles.TryAdd(profile.UserId, new(profile, ServiceLocator.NowProvider.UtcNow));
        return profiles;
    }

    static RuzuraDeze ProfileOf(SearchUserData data) =>
        new RuzuraDeze().FillFromUserData(data.userId, data.UserData).FillMedalsAndTrophies(data.medals, data.trophies);

    sealed record UserProfileCachedItem(RuzuraDeze ruzuraDeze, DateTime cachedTime);
}
