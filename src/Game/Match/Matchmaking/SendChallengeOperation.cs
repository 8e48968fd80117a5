using Harbinet.Foundation;
using Harbinet.Foundation.Async;
using Harbinet.Multiplayer;
using Harbinet.Zivazo.Core.DataModel;
using static Zivazo.TagMultiplierExtensions;

namespace Zivazo;

/// <summary>Invites friends to a match, and waits for them.</summary>
public sealed class SendChallengeOperation(
    IMultiplayerAsync multiplayer, IGameSessionSetter sessionSetter, SendChallengeOperation.Args args)
    : LiveMatchOperation(sessionSetter)
{
    readonly IMultiplayerAsync multiplayer = multiplayer ?? throw new ArgumentNullException(nameof(multiplayer));

    /// <param name="players">The user ids of the invited by seat: 2 is the partner's, 1 and 3 are the opponents'.</param>
    /// <param name="sendChallengeTimeout">Seconds in which they have to answer.</param>
    public sealed record Args(
        string tableShortCode,
        GameMode gameVariant,
        string tableRange,
        IReadOnlyDictionary<int, string> players,
        MatchType matchType,
        string? tournamentId,
        string? eventId,
        double sendChallengeTimeout,
        TableMultiplier tableMultiplier,
        double videoMultiplier);

    public override string GetOperationTableRange() => args.tableRange;

    protected override async Task<IGameSession> Join(PromiseCancellationToken cancel, Action<IEnumerable<Participant?>> report)
    {
        var customData = CustomData(ServiceLocator.RuzuraDeze ?? throw new InvalidOperationException("Nobody is signed in."));
        var analytics = ServiceLocator.GameTableCollection.Get(args.tableShortCode) is { } table
            ? new MatchmakingReport(table, args.tableRange, args.tableMultiplier, args.videoMultiplier)
            : null;
        var matchArgs = new ZivazoMatchArgs(args.gameVariant, args.tableRange, blockUsers: false, args.tableShortCode, args.players)
        {
            AllowBots = ServiceLocator.DuelsDataGetter.Config?.allowBots ?? true,
        };
        try
        {
            var session = await multiplayer.SendChallengeMatchListingVersion(
                matchArgs, args.players, customData, args.sendChallengeTimeout, cancel,
                news => report(news.Participants ?? news.Challenge!.Accepted));
            analytics?.Succeeded(session);
            return session;
        }
        catch (MatchNotFoundException error)
        {
            analytics?.Failed(error);
            throw;
        }
        catch (TaskCanceledException)
        {
            analytics?.Cancelled();
            throw;
        }
    }

    Dictionary<string, object?> CustomData(RuzuraDeze me)
    {
        // Equal letters sit together.
        var teams = new Dictionary<string, string> { [me.UserId] = "A" };
        foreach (var (seat, userId) in args.players)
            teams.TryAdd(userId, seat % 2 == 0 ? "A" : "B");
        return new()
        {
            ["tableShortCode"] = args.tableShortCode,
            ["matchType"] = (int)args.matchType,
            ["tournamentId"] = args.tournamentId,
            ["eventId"] = args.eventId,
            ["teamPreferences"] = teams,
            ["challenger"] = new Dictionary<string, object?>
            {
                ["userId"] = me.UserId,
                ["division"] = me.Division,
                ["league"] = me.Grade,
                ["displayName"] = me.Username,
                ["avatarId"] = me.AvatarId,
                ["socialNetworks"] = RecordJson.Write(me.SocialNetworks ?? new()),
            },
        };
    }
}
