namespace Harbinet.Players;

/// <summary>The shield of a rank. That of a division carries its number.</summary>
public sealed class DivisionCockadeFiller : Component
{
    public TextLabel number = null!;
    public Image shield = null!;

    public void SetGraphics(IRankingGraphic graphic)
    {
        shield.Sprite = graphic.SmallShield;
        number.SceneObject.SetActive(graphic is DivisionGraphic);
        number.Text = Convert.ToInt32(graphic.Rank) is not 0 and var rank ? rank.ToString() : "";
    }
}

/// <summary>Shows the shield of one fixed grade.</summary>
public sealed class RankShieldFiller : Component
{
    public int rank;
    public DivisionCockadeFiller cockade = null!;

    protected override void OnEnable() => cockade.SetGraphics(ServiceLocator.IRankingsConfig.GetRankingGraphics(rank));
}
