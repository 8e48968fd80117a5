using Harbinet.Zivazo.Core.DataModel;

namespace ZivazoV2;

/// <summary>Asks the local player for a bid, with only the legal ones enabled.</summary>
public sealed class BiddingPanel : TablePanel
{
    public void AskFirst(int shownCard, Action<bool> answer) { }

    public void AskSecond(int shownCard, Action<bool, SuitType> answer) { }

    public void AskCoinche(Contract? contract, bool isMyContract, Action<bool, CoincheContractData> answer) { }

    public void Close() { }
}
