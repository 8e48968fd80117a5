using Harbinet.Events;

namespace Zivazo;

/// <summary>Hands in how a game of red or black has ended.</summary>
public sealed class RedOrBlackHandIn : KeptResult<ResultBlackOrRedEventDataInput, ResultBlackOrRedEventDataOutput>
{
    protected override string Game => "red-or-black";

    protected override void TellLate(ResultBlackOrRedEventDataOutput answer) =>
        ToastManager.ShowLocalized("redorblack_late", ToastType.Info);
}
