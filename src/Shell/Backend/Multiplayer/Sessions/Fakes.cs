using Harbinet.Foundation;
using Harbinet.Foundation.Async;
using Harbinet.Multiplayer.Transport;
using Harbinet.Protocol.Matches;

namespace Harbinet.Multiplayer;

// The parts of a multiplayer that has no game around it: a second client beside the game's own, in a test or a tool.

public sealed class FakeAppLifecycleManager : IAppLifecycleManager
{
    public void OnApplicationPause(object owner, Action<bool> callback) { }

    public void OnApplicationFocus(object owner, Action<bool> callback) { }

    public void Remove(object owner) { }
}

/// <summary>Asks with the same code and query whatever the arguments.</summary>
public sealed class SorvelFakeArgsConverter(IMatchmakerQuery query, string matchCode = "FakeMatchCode") : IMatchArgsConverter
{
    public (string MatchCode, IMatchmakerQuery Query) Convert(MatchArgs matchArgs) => (matchCode, query.Clone());

    public MatchArgs Revert(string matchCode) => new(2);
}

public sealed class SorvelFakeMatchPlayerGenerator(bool createRandomBot = false) : IMatchPlayerGenerator
{
    public IEnumerable<Player> GetPlayers(
        MatchArgs args, SorvelMatchmakerMatched matched, ISorvelMatch match, IEnumerable<SorvelMatchmakerUser?>? matchOrder = null)
    {
        SorvelMatchmakerUser?[] users = [.. matchOrder ?? matched.Users];
        return users.Concat(new SorvelMatchmakerUser?[4 - users.Length]).Select(Player (user) => user is null
            ? new SorvelBot(createRandomBot ? Chance.NewId().ToString() : "FakeId", "FakeName", null)
            : new SorvelPlayer(user.Presence.UserId, user.Presence.Username, 0, user.NumericProperties, user.StringProperties));
    }
}

public sealed class SorvelFakeMultiplayerConfig : ISorvelMultiplayerConfig
{
    public RetryConfig MatchMakingRetry => new(1, ChallengeTimeout);
    public RetryConfig SendChallengeRetry => MatchMakingRetry;
    public RetryConfig AcceptChallengeRetry => MatchMakingRetry;
    public RetryConfig RefuseChallengeRetry => MatchMakingRetry;
    public string ChallengeShortCode => "";
    public TimeSpan ChallengeTimeout => TimeSpan.FromSeconds(5);
}

public sealed class SorvelFakeSeedGenerator : ISorvelSeedGenerator
{
    public int GetSeed(ISorvelMatch match) => 0;
}
