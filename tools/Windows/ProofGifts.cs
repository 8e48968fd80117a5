using Harbinet.Server;

namespace Harbinet.Tools;

/// <summary>One more call for the windows' server: whoever sits in front of a window takes what the proof needs.</summary>
sealed class ProofGifts : Feature
{
    public const string Call = "Proof_Take";

    [Call(Call)]
    static void Take(Caller player, Gift gift) => player.Wallet.Grant([Amounts.Reward(gift.id, gift.amount)], because: "proof");

    internal sealed record Gift(string id, long amount);
}
