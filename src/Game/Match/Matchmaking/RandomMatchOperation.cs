using Harbinet.Foundation.Async;
using Harbinet.Multiplayer;
using Harbinet.Zivazo.Core.DataModel;
using static Zivazo.TagMultiplierExtensions;

namespace Zivazo;

/// <summary>Looks for anybody who wants to play at the same table.</summary>
public sealed class RandomMatchOperation(IMultiplayerAsync multiplayer, IGameSessionSetter sessionSetter, RandomMatchOperation.Args args)
    : LiveMatchOperation(sessionSetter)
{
    readonly IMultiplayerAsync multiplayer = multiplayer ?? throw new ArgumentNullException(nameof(multiplayer));

    public sealed record Args(
        GameMode gameVariant, string tableShortCode, string tableRange, TableMultiplier tableMultiplier, double videoMultiplier);

    public override string GetOperationTableRange() => args.tableRange;

    protected override async Task<IGameSession> Join(PromiseCancellationToken cancel, Action<IEnumerable<Participant?>> report)
    {
        var table = ServiceLocator.GameTableCollection.Get(args.tableShortCode)
            ?? throw new InvalidOperationException($"The catalogue has no table '{args.tableShortCode}'.");
        var analytics = new MatchmakingReport(table, args.tableRange, args.tableMultiplier, args.videoMultiplier);
        var matchArgs = new ZivazoMatchArgs(args.gameVariant, args.tableRange, blockUsers: true, args.tableShortCode, players: null);
        try
        {
            var session = await (table.MatchmakingVersion > 1
                ? multiplayer.RandomMatchListingVersion(matchArgs, cancel, report)
                : multiplayer.RandomMatch(matchArgs, cancel, report));
            analytics.Succeeded(session);
            return session;
        }
        catch (MatchNotFoundException error)
        {
            analytics.Failed(error);
            throw;
        }
    }
}
