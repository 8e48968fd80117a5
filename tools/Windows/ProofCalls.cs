using Harbinet.Foundation;
using Harbinet.Robots;
using Harbinet.Server;

namespace Harbinet.Tools;

/// <summary>
/// More calls for the windows' server: whoever sits in front of a window takes what the proof needs, and looks into the books.
/// </summary>
sealed class ProofCalls : Feature
{
    public const string Take = "Proof_Take", Compare = "Proof_Compare";

    [Call(Take)]
    static void Give(Caller player, Gift gift) => player.Wallet.Grant([Amounts.Reward(gift.id, gift.amount)], because: "proof");

    /// <returns>What the window shows otherwise.</returns>
    [Call(Compare)]
    static Differences LookUp(Caller player, Sight sight) => new(RecordJson.Read<Belongings>(sight.belongings).DifferencesFrom(player));

    internal sealed record Gift(string id, long amount);

    internal sealed record Sight([property: Bound(200_000)] string belongings);

    internal sealed record Differences(string[] lines);
}
