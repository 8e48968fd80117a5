using Harbinet.Foundation.Async;
using ZivazoV2;

namespace Zivazo;

/// <summary>Seats the player with three computer players of about the same level, at once.</summary>
public sealed class OfflineOperation(RuzuraDeze currentUser, IOfflineMatchOrderSetter matchOrderSetter) : IStartPlayingOperation
{
    readonly RuzuraDeze currentUser = currentUser ?? throw new ArgumentNullException(nameof(currentUser));
    readonly IOfflineMatchOrderSetter matchOrderSetter = matchOrderSetter ?? throw new ArgumentNullException(nameof(matchOrderSetter));

    public Promise<JoinOperationResult> Start(PromiseCancellationToken cancel, Action<JoinOperationProgress>? progress) =>
        Promise.Validate(() =>
        {
            cancel.ThrowIfCancellationRequested();
            var matchOrder = GetFakeUsers();
            matchOrderSetter.MatchOrder = matchOrder;
            progress?.Invoke(new(matchOrder));
            return new JoinOperationResult(Chance.NewId().ToString(), matchOrder);
        });

    public string GetOperationTableRange() => "";

    PlayerInfo[] GetFakeUsers() => [currentUser, .. ComputerPlayers.Drawn(Chance.Shared.Next()).Select(Bot)];

    /// <summary>Named like any guest, but with a face of its own.</summary>
    PlayerInfo Bot(FakeProfile looks) => PlayerInfo.Fake($"bot-{Chance.NewId()}", $"$GUEST$ {Chance.Shared.Next(1234567, 9999999)}",
        GetLevel(), currentUser.Division, looks.pic, currentUser.Grade);

    int GetLevel() => Chance.Shared.Next(Math.Max(currentUser.Level - 15, 8), currentUser.Level + 17);
}
