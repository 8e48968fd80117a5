namespace Harbinet.Home;

/// <summary>What the card of the last table shows.</summary>
public sealed class LastTableMainScrollElement : Component
{
    public TextLabel? tableValueText;
    public Image? tableRulesImage;
    public Button? button;
}
