using Harbinet.Zivazo.Core.DataModel;

namespace ZivazoV2;

/// <summary>Suits and contracts as the table names them.</summary>
public static class ContractPictures
{
    public static string Of(SuitType suit) => $"suits/{CardPictures.SuitKey(suit)}";

    public static string Of(SuitType trump, bool isAllTrump, bool isNoTrump) =>
        isAllTrump ? "suits/all-trump" : isNoTrump ? "suits/no-trump" : Of(trump);

    public static string Of(ContractSuit suit) => suit switch
    {
        ContractSuit.AllTrump => "suits/all-trump",
        ContractSuit.NoTrump => "suits/no-trump",
        _ => Of((SuitType)suit),
    };
}
