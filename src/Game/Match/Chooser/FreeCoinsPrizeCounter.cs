using System.Numerics;
using Harbinet.Engine;
using Harbinet.Ui.Kit;
using static Harbinet.Ui.Kit.Kit;

namespace Zivazo;

/// <summary>How many prizes of free coins are still to be taken.</summary>
public sealed class FreeCoinsPrizeCounter : Component
{
    SceneObject prizeCounter = null!;
    int total;

    public static Element Build() => Icon("store/coins-2", 150).With<FreeCoinsPrizeCounter>(static it =>
        it.prizeCounter = Badge("0").At(new Vector2(0.85f))(it.Transform));

    public void PrepareCounter(int total) => prizeCounter.GetComponentInChildren<TextLabel>(includeInactive: true)!.Text = $"{this.total = total}";

    public void ConsumePrize() => PrepareCounter(total - 1);

    public void ShowPrizeCounter(bool isShown) => prizeCounter.SetActive(isShown);
}
