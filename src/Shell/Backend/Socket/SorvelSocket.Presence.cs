using Harbinet.Players;
using Harbinet.Protocol;

namespace Harbinet.Backend;

public partial interface ISorvelSocket
{
    /// <summary>The status of the followed players, and the echo of the player's own.</summary>
    event Action<StatusPresenceEvent>? ReceivedStatusPresence;

    /// <summary>Lost while the socket is down.</summary>
    void UpdateStatusAsync(string status);

    /// <summary>
    /// Answers who of them is there. They stay followed across a lost connection, until each who follows them has let go.
    /// </summary>
    Task<FollowedStatus> FollowUsersAsync(IReadOnlyCollection<string> userIds);

    Task UnfollowUsersAsync(IReadOnlyCollection<string> userIds);
}

public sealed partial class SorvelSocketAdapter
{
    readonly Dictionary<string, int> follows = [];
    Action<StatusPresenceEvent>? presenceListeners;
    bool isListening;

    public event Action<StatusPresenceEvent>? ReceivedStatusPresence
    {
        add
        {
            ListenToPresence();
            presenceListeners += value;
        }
        remove => presenceListeners -= value;
    }

    public void UpdateStatusAsync(string status) => Tell(PresenceOps.Publish, new StatusUpdate(status));

    public async Task<FollowedStatus> FollowUsersAsync(IReadOnlyCollection<string> userIds)
    {
        ListenToPresence();
        foreach (var id in userIds)
            follows[id] = follows.GetValueOrDefault(id) + 1;
        try
        {
            return IsConnected ? await Follow([.. userIds]) : new([]);
        }
        catch (ServerUnreachableException)
        {
            // The next connection follows them again, and tells what is missing here.
            return new([]);
        }
    }

    public Task UnfollowUsersAsync(IReadOnlyCollection<string> userIds)
    {
        string[] released = [.. userIds.Where(id => follows.ContainsKey(id) && --follows[id] == 0 && follows.Remove(id))];
        return IsConnected && released.Length > 0 ? CallAsync(PresenceOps.Unfollow, new FollowRequest(released)) : Task.CompletedTask;
    }

    Task<FollowedStatus> Follow(string[] userIds) => this.CallAsync<FollowedStatus>(PresenceOps.Follow, new FollowRequest(userIds));

    void ListenToPresence()
    {
        if (isListening)
            return;
        isListening = true;
        AddListener<StatusPresenceEvent>(PresenceOps.Changed, change => presenceListeners?.Invoke(change));
        Connected += () => FollowAgain().Forget();
    }

    /// <summary>The server forgets follows with the socket. What has happened meanwhile is told like any other change.</summary>
    async Task FollowAgain()
    {
        foreach (var batch in follows.Keys.Chunk(PresenceOps.MostFollowedAtOnce).ToArray())
        {
            var there = (await Follow(batch)).Presences;
            var gone = batch.Except(there.Select(static presence => presence.UserId));
            presenceListeners?.Invoke(new(there, [.. gone.Select(static id => new StatusPresence(id, "", "", ""))]));
        }
    }
}
