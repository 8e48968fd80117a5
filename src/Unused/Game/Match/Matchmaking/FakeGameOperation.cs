using Harbinet.Foundation.Async;
using ZivazoV2;

namespace Zivazo;

/// <summary>Plays a given seat order back slowly, as if its players came one by one.</summary>
public sealed class FakeGameOperation(IOfflineMatchOrderSetter matchOrderSetter, string table, PlayerInfo[] matchOrder)
    : IStartPlayingOperation
{
    const double SecondsBetweenArrivals = 2;

    readonly IOfflineMatchOrderSetter matchOrderSetter = matchOrderSetter ?? throw new ArgumentNullException(nameof(matchOrderSetter));

    public string Table => table;

    public Promise<JoinOperationResult> Start(PromiseCancellationToken cancel, Action<JoinOperationProgress>? progress) =>
        Run(cancel, progress).AsPromise();

    public string GetOperationTableRange() => "";

    async Task<JoinOperationResult> Run(PromiseCancellationToken cancel, Action<JoinOperationProgress>? progress)
    {
        cancel.ThrowIfCancellationRequested();
        for (var arrived = 2; arrived < matchOrder.Length; arrived++)
        {
            await Frames.Delay(SecondsBetweenArrivals);
            cancel.ThrowIfCancellationRequested();
            progress?.Invoke(new(matchOrder[..arrived]));
        }

        matchOrderSetter.MatchOrder = matchOrder;
        return new(Chance.NewId().ToString(), matchOrder);
    }
}

public static class FakeMatchOrderUtility
{
    /// <summary>The player in the first seat, and the invented ones after.</summary>
    public static PlayerInfo[] ConvertToMatchOrder(RuzuraDeze user, FakeMatchOrder fakes) =>
        [user, .. fakes.Select((fake, i) => PlayerInfo.Fake($"fake-{i}", fake.name, fake.level, fake.division, fake.pic, fake.grade))];
}
