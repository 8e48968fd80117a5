using Harbinet.Analytics;
using Harbinet.Sorvel.Friends;

namespace Zivazo;

/// <summary>Drops every event.</summary>
sealed class SilentAnalytics : IAnalytics
{
    public void SendEvent<T>(T analyticsEvent, params AnalyticsContext?[]? contexts) where T : AnalyticsEvent { }
}

/// <summary>Without a server nobody can be befriended.</summary>
sealed class NoFriends : ISorvelFriends
{
    public Task<AllFriends> GetAllFriends() => Task.FromResult(new AllFriends([], []));

    public bool IsAlreadyInvited(string playerId) => false;
}
