namespace Zivazo;

public sealed partial class DerivaDezuri
{
    public PrizeConfig[] prizes = [];
    public BankruptHelperConfig bankruptHelper = new();
}
