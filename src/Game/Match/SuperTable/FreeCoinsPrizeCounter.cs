namespace Zivazo;

/// <summary>How many prizes of free coins are still to be taken.</summary>
public sealed class FreeCoinsPrizeCounter : Component
{
    SceneObject prizeCounter = null!;
    TextLabel prizeCounterTextValue = null!;
    int total;

    public static Element Build() => Point().With<FreeCoinsPrizeCounter>(static it =>
        it.prizeCounter = Badge("0").Scaled(1.6f).Out<TextLabel>(built => it.prizeCounterTextValue = built)(it.Transform));

    public void PrepareCounter(int total)
    {
        this.total = total;
        prizeCounterTextValue.Text = $"{total}";
    }

    public void ConsumePrize() => PrepareCounter(total - 1);

    public void ShowPrizeCounter(bool isShown) => prizeCounter.SetActive(isShown);
}
