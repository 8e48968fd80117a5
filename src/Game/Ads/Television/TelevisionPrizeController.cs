using Harbinet.Economy;
using Harbinet.NewHome.RedeemChestPanel;

namespace Harbinet.Ads;

/// <summary>One prize of a step: its picture and how much of it.</summary>
public sealed class TelevisionPrizeController : Component
{
    /// <summary>Pictures of things fill their square more than a coin does.</summary>
    const float ThingScale = 0.75f;

    public Image prizeIcon = null!;
    public TextLabel prizeAmount = null!;

    public static Element Build(Prize prize, float size) => Row(10,
        Picture("icons/gift").Layout(size + 6, size + 6),
        WhiteText("", size)).With<TelevisionPrizeController>(it =>
        {
            (it.prizeIcon, it.prizeAmount) =
                (it.GetComponentInChildren<Image>(includeInactive: true)!, it.GetComponentInChildren<TextLabel>(includeInactive: true)!);
            it.Fill(prize);
        });

    public void Fill(Prize prize)
    {
        prizeIcon.Transform.LocalScale = prize.RedeemableType > RedeemableType.Tokens ? new Vector3(ThingScale) : Vector3.One;
        (prizeIcon.Sprite, prizeIcon.PreserveAspect) = (prize.Sprite ?? prizeIcon.Sprite, true);
        prizeAmount.Text = prize.Text;
    }
}
